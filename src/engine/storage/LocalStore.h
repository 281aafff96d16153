#pragma once

#include "engine/data/Value.h"

#include <initializer_list>
#include <string>
#include <string_view>

// A few values that outlive the application, under one name: LocalStore("soundSetting")["num"].
// Nothing secret belongs here: the file is readable JSON. Stores stay out of the device's backup.
class LocalStore {
public:
    explicit LocalStore(std::string_view name);

    Value operator[](std::string_view key) const { return _values[key]; }
    std::vector<std::string> keys() const { return _values.keys(); }

    // Both write the whole store at once; false when the device has no room for it.
    bool set(std::initializer_list<Value::Entry> entries);
    bool remove(std::string_view key);

private:
    bool save() const;

    std::string _path;
    Value _values;
};

// What the platform keeps encrypted for this application, such as a remembered password. Platforms
// without such storage offer none, and what belongs there is then kept nowhere.
class EncryptedStorage {
public:
    virtual ~EncryptedStorage() = default;
    virtual Value read(std::string_view name) = 0; // null when nothing has that name
};

EncryptedStorage* encryptedStorage(); // null on desktops
void setEncryptedStorage(EncryptedStorage* storage);
