#include "engine/storage/LocalStore.h"

#include "engine/data/Json.h"
#include "engine/storage/Files.h"

namespace {

// The backup rules of the phones' packages leave this folder out.
constexpr const char* folder = "nobackup/";

EncryptedStorage* theEncryptedStorage = nullptr;

}

LocalStore::LocalStore(std::string_view name) : _path(privatePath(folder + std::string(name) + ".json"))
{
    if (const auto text = readFile(_path))
        _values = parseJson(*text).value_or(Value());
}

bool LocalStore::set(std::initializer_list<Value::Entry> entries)
{
    if (!_values.isObject())
        _values = Value::object();
    for (const auto& [key, value] : entries)
        _values.set(key, value);
    return save();
}

bool LocalStore::remove(std::string_view key)
{
    _values.remove(key);
    return save();
}

bool LocalStore::save() const
{
    return writeFile(_path, toJson(_values));
}

EncryptedStorage* encryptedStorage()
{
    return theEncryptedStorage;
}

void setEncryptedStorage(EncryptedStorage* storage)
{
    theEncryptedStorage = storage;
}
