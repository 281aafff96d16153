#pragma once

// The server's time: that of the machine, unless a test turns it by hand. Energy, waits and late
// replies all go by it.

double timeNow(); // whole Unix seconds
double exactTime(); // with their fraction
int today(); // days since 1970; what is counted by the day begins anew when it changes

// From now on it is this late. The clock goes on from there, or stands until it is set again.
void setTime(double unixSeconds, bool goesOn);
bool timeStands();
