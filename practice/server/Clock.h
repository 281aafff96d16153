#pragma once

// The server's time: that of the machine, unless a test turns it by hand. Energy, waits and late
// replies all go by it.

double timeNow(); // whole Unix seconds
double exactTime(); // with their fraction

// Days since 1970, by the clock that the client shows. What begins anew with them stands in Renewal.h.
int today();
double beginningOf(int day); // Unix seconds
int weekOf(int day); // weeks begin on Monday

// From now on it is this late. The clock goes on from there, or stands until it is set again.
void setTime(double unixSeconds, bool goesOn);
bool timeStands();
