/*
 * Turns JSON into a compact string of bytes and back. Writer and Reader mirror each other: both
 * recurse through lists and objects, and each value starts with its Kind. Writer appends to one
 * string, while Reader cuts pieces off the front of a view and throws a JsonError as soon as one
 * doesn't fit. A change to one side needs the same change on the other.
 */
#include "economy/shop/BinaryJson.h"

#include <nlohmann/json.hpp>

#include <bit>
#include <cstring>

namespace game {

namespace {

// These values are stored in the data, so their order must not change; a new kind belongs at the
// end.
enum class Kind : char { List = 1, Object, Text, Number, Null, Flag };

// Numbers are copied just as they lie in memory, which matches the format only where the lowest
// byte comes first.
static_assert(std::endian::native == std::endian::little);

class Writer {
public:
    void Write(const Json& json)
    {
        if (json.is_array()) {
            Begin(Kind::List);
            // The cast fixes the count at four bytes, which is what ReadCount() takes.
            Write(static_cast<std::int32_t>(json.size()));
            for (const Json& element : json)
                Write(element);
        } else if (json.is_object()) {
            Begin(Kind::Object);
            Write(static_cast<std::int32_t>(json.size()));
            for (const auto& [name, value] : json.items()) {
                WriteText(name);
                Write(value);
            }
        } else if (json.is_string()) {
            Begin(Kind::Text);
            WriteText(json.get_ref<const std::string&>());
        } else if (json.is_number()) {
            Begin(Kind::Number);
            // Whole numbers become doubles, too, and are exact up to 2^53.
            Write(json.get<double>());
        } else if (json.is_boolean()) {
            Begin(Kind::Flag);
            Bytes += json.get<bool>() ? '\1' : '\0';
        } else {
            Begin(Kind::Null);
        }
    }

    std::string Bytes;

private:
    void Begin(Kind kind) { Bytes += static_cast<char>(kind); }

    template <class T>
        requires std::is_arithmetic_v<T>
    void Write(T number)
    {
        char bytes[sizeof number];
        std::memcpy(bytes, &number, sizeof number);
        Bytes.append(bytes, sizeof number);
    }

    void WriteText(std::string_view text)
    {
        // The high bit says that another byte follows. A length of 300 becomes 0xAC, its lowest
        // seven bits with the high bit set, and then 0x02. An empty text is a single zero byte.
        std::size_t length = text.size();
        for (; length >= 0x80; length >>= 7)
            Bytes += static_cast<char>(length | 0x80);
        Bytes += static_cast<char>(length);
        Bytes += text;
    }
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : _rest(bytes) {}

    Json Read(int depth = 0)
    {
        // The outermost value has depth 0, so 17 levels are read and the next one throws. This
        // bounds the recursion on damaged data.
        if (depth > DeepestNesting)
            throw JsonError("it is nested too deeply");
        switch (const auto kind = static_cast<Kind>(Take(1).front())) {
        case Kind::List: {
            Json list = Json::array();
            for (int left = ReadCount(); left > 0; --left)
                list.push_back(Read(depth + 1));
            return list;
        }
        case Kind::Object: {
            Json object = Json::object();
            for (int left = ReadCount(); left > 0; --left) {
                std::string name = ReadText();
                // If a name occurs twice, the later value replaces the earlier one.
                object[std::move(name)] = Read(depth + 1);
            }
            return object;
        }
        case Kind::Text:
            return ReadText();
        case Kind::Number:
            return ReadNumber<double>();
        case Kind::Null:
            return nullptr;
        case Kind::Flag:
            return Take(1).front() != 0;
        default:
            throw JsonError("there is no kind " + std::to_string(static_cast<int>(kind)));
        }
    }

private:
    static constexpr int DeepestNesting = 16;

    std::string_view Take(std::size_t size)
    {
        // All reading passes through here, so this one check keeps it inside the data.
        if (size > _rest.size())
            throw JsonError("its end is missing");
        const std::string_view taken = _rest.substr(0, size);
        _rest.remove_prefix(size);
        return taken;
    }

    template <class T> T ReadNumber()
    {
        T number;
        // Copied because a number may start at any byte, without the alignment its type needs.
        std::memcpy(&number, Take(sizeof number).data(), sizeof number);
        return number;
    }

    // Each value takes at least one byte, so a count above the number of remaining bytes is damaged.
    int ReadCount()
    {
        const auto count = ReadNumber<std::int32_t>();
        if (count < 0 || static_cast<std::size_t>(count) > _rest.size())
            throw JsonError("it can't have " + std::to_string(count) + " values");
        return count;
    }

    std::string ReadText()
    {
        std::size_t length = 0;
        for (int shift = 0;; shift += 7) {
            const auto byte = static_cast<unsigned char>(Take(1).front());
            // Undoes WriteText(): 0xAC gives 44 and 0x02 gives 2 << 7 = 256, together 300.
            length |= static_cast<std::size_t>(byte & 0x7F) << shift;
            if (byte < 0x80)
                return std::string(Take(length));
            // A length has at most five bytes: the fifth, at shift 28, must be the last.
            if (shift > 21)
                throw JsonError("no text is so long");
        }
    }

    std::string_view _rest;
};

} // namespace

std::string WriteBinaryJson(const Json& json)
{
    Writer writer;
    writer.Write(json);
    // A member of a local variable is not moved by itself on return, so without std::move the
    // string would be copied.
    return std::move(writer.Bytes);
}

Json ReadBinaryJson(std::string_view bytes)
{
    return Reader(bytes).Read();
}

} // namespace game
