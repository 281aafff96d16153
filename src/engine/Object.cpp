#include "engine/Object.h"

Object::~Object()
{
    --_living;
}

void Object::dispose()
{
    if (_disposed)
        return;
    keep(); // a handler that runs now may drop the last reference
    beforeDisposing();
    if (!_disposed) {
        _disposed = true;
        if (_life)
            std::exchange(_life, nullptr)->object = nullptr;
        disposing();
    }
    letGo();
}

void Object::letGo()
{
    if (--_references > 0)
        return;
    if (!_disposed) {
        ++_references;
        dispose();
        if (--_references > 0)
            return;
    }
    delete this;
}

Object::Life* Object::watch()
{
    if (_disposed)
        return nullptr;
    if (!_life)
        _life = new Life{this, 0};
    ++_life->watchers;
    return _life;
}

void Object::unwatch(Life* life)
{
    if (!life || --life->watchers > 0)
        return;
    if (life->object)
        life->object->_life = nullptr;
    delete life;
}
