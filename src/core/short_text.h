// A text of at most 255 Windows-1250 characters that lives where it is declared. Values are
// formatted into one, so that reading and writing a file allocates nothing for each field.
#pragma once

#include <QByteArrayView>

#include <cstring>

class ShortText
{
public:
    static constexpr int capacity = 255;

    ShortText() = default;
    ShortText(const ShortText &other)
        : size_(other.size_)
    {
        std::memcpy(data_, other.data_, size_);
    }
    ShortText &operator=(const ShortText &other)
    {
        size_ = other.size_;
        std::memmove(data_, other.data_, size_);
        return *this;
    }

    int size() const { return size_; }
    bool isEmpty() const { return size_ == 0; }
    char *data() { return data_; }
    const char *data() const { return data_; }
    QByteArrayView view() const { return {data_, size_}; }
    operator QByteArrayView() const { return view(); }

    /// What does not fit is cut.
    void append(QByteArrayView text)
    {
        const int count = int(qMin<qsizetype>(text.size(), capacity - size_));
        std::memcpy(data_ + size_, text.data(), count);
        size_ += count;
    }
    void append(char c)
    {
        if (size_ < capacity)
            data_[size_++] = c;
    }
    void append(int count, char c)
    {
        count = qBound(0, count, capacity - size_);
        std::memset(data_ + size_, c, count);
        size_ += count;
    }
    void truncate(int size) { size_ = qMin(size_, size); }

private:
    int size_ = 0;
    char data_[capacity + 1];
};
