/*
 * Turns one text into a tree of pooled nodes by recursive descent. ParseValue looks at the next
 * token and either builds a plain node or hands over to ParseContainer, whose loops call
 * ParseValue again for what is inside. The methods share one position, m_index: LookAhead puts it
 * back and NextToken moves it on, so a branch must itself consume what it has looked at. Failure
 * travels up as false, while true with a null value means that the word null was read.
 */
using System.Globalization;
using System.Text;

namespace Quillon;

/// <summary>
/// Reads text into nodes. Commas may be missing or doubled, a number without a point is an integer, and what follows the first value is ignored.
/// Text that is wrong in any way gives no node, and leaves none behind in the pools.
/// </summary>
internal ref struct JSONReader(ReadOnlySpan<char> text)
{
    /// <summary>Each level takes some of the stack: a short text of brackets only could end the program.</summary>
    private const int MaxDepth = 256;

    private readonly ReadOnlySpan<char> m_text = text;
    /// <summary>
    /// Index of the next unread character; it equals the length of the text once all is read.
    /// </summary>
    private int m_index;
    /// <summary>
    /// The number of containers open at this moment, raised and lowered only around ParseContainer.
    /// </summary>
    private int m_depth;

    /// <summary>
    /// None stands both for the end of the text and for a character that starts no token.
    /// </summary>
    private enum Token { None, CurlyOpen, CurlyClose, SquaredOpen, SquaredClose, Colon, Comma, String, Number, True, False, Null }

    /// <summary>Reads one value; "null" reads as no node.</summary>
    public bool ParseValue(out IJsonObject? value)
    {
        value = null;
        switch (LookAhead())
        {
            // With 256 containers open the guard no longer matches and the bracket falls to the
            // default case, so a 257th level fails the whole text.
            case Token.CurlyOpen or Token.SquaredOpen when m_depth < MaxDepth:
                m_depth++;
                bool isWhole = ParseContainer(NextToken(), out value);
                m_depth--;
                return isWhole;
            case Token.String:
                bool isText = ParseString(out string content);
                value = isText ? JSONString.Create(content) : null;
                return isText;
            case Token.Number:
                value = ParseNumber();
                return true;
            case Token.True or Token.False:
                value = JSONBool.Create(NextToken() == Token.True);
                return true;
            case Token.Null:
                NextToken();
                return true;
            default:
                return false;
        }
    }

    private bool ParseContainer(Token opening, out IJsonObject? value)
    {
        bool isWhole;
        if (opening == Token.SquaredOpen)
        {
            JSONArray array = JSONArray.Spawn();
            (value, isWhole) = (array, ParseElements(array));
        }
        else if (TryReadMarker())
        {
            JSONDictionary dictionary = JSONDictionary.Spawn();
            (value, isWhole) = (dictionary, ParseEntries(dictionary));
        }
        else
        {
            // The failed TryReadMarker has put the position back, so the first member is read
            // again as an ordinary key.
            JSONHashtable table = JSONHashtable.Spawn();
            (value, isWhole) = (table, ParseMembers(table));
        }
        // The half-filled container is released here, so a caller that gets false has no node to
        // clean up.
        if (!isWhole)
        {
            value.Release();
            value = null;
        }
        return isWhole;
    }

    private bool ParseElements(JSONArray array)
    {
        bool isClosed;
        // A wrong bracket, as in [1}, counts as an item here and then fails in ParseValue.
        while (HasItem(Token.SquaredClose, out isClosed))
        {
            if (!ParseValue(out IJsonObject? element))
            {
                return false;
            }
            array.Add(element);
        }
        return isClosed;
    }

    private bool ParseMembers(JSONHashtable table)
    {
        bool isClosed;
        while (HasItem(Token.CurlyClose, out isClosed))
        {
            // The checks run from left to right and each consumes its part: key, colon, value.
            if (LookAhead() != Token.String || !ParseString(out string key) || NextToken() != Token.Colon || !ParseValue(out IJsonObject? value))
            {
                return false;
            }
            if (!table.TryAdd(key, value))
            {
                // A refused value belongs to no container, so releasing the table would not reach
                // it.
                value?.Release();
                return false;
            }
        }
        return isClosed;
    }

    private bool ParseEntries(JSONDictionary dictionary)
    {
        bool isClosed;
        while (HasItem(Token.CurlyClose, out isClosed))
        {
            // The marker may come again between entries; it is passed each time and not stored.
            if (TryReadMarker())
            {
                continue;
            }
            // A key may be any value but null, even an array or an object.
            if (!ParseValue(out IJsonObject? key) || key is null)
            {
                return false;
            }
            if (NextToken() != Token.Colon || !ParseValue(out IJsonObject? value))
            {
                key.Release();
                return false;
            }
            dictionary.Add(key, value);
        }
        return isClosed;
    }

    /// <summary>Passes commas; false at the container's end, which it passes too, and at the end of the text.</summary>
    private bool HasItem(Token closing, out bool isClosed)
    {
        // Because of this loop [1,,2] and [,1 2] both give two elements.
        while (LookAhead() == Token.Comma)
        {
            NextToken();
        }
        Token next = LookAhead();
        // At the end of the text or at an unknown character both results are false, which ends the
        // caller's loop and fails the container.
        isClosed = next == closing;
        if (isClosed)
        {
            NextToken();
        }
        return !isClosed && next != Token.None;
    }

    /// <summary>Passes the member that tells a map with any keys from an object, if it comes next.</summary>
    private bool TryReadMarker()
    {
        // A partial match may already have consumed the key and the colon, so the start is kept to
        // go back to.
        int start = m_index;
        if (TryRead($"\"{JSONDictionary.TokenDictionaryKey}\"") && NextToken() == Token.Colon && TryRead($"\"{JSONDictionary.TokenDictionaryValue}\""))
        {
            return true;
        }
        m_index = start;
        return false;
    }

    private bool TryRead(string expected)
    {
        EatWhitespace();
        bool isThere = m_text[m_index..].StartsWith(expected);
        m_index += isThere ? expected.Length : 0;
        return isThere;
    }

    private bool ParseString(out string text)
    {
        EatWhitespace();
        // Callers have seen the opening quote through LookAhead, so it is skipped unchecked.
        m_index++;
        text = "";
        // Stays null until the first backslash, so a text without escapes is cut straight from the
        // span.
        StringBuilder? unescaped = null;
        while (m_index < m_text.Length)
        {
            ReadOnlySpan<char> rest = m_text[m_index..];
            int plain = rest.IndexOfAny('"', '\\');
            if (plain < 0)
            {
                return false;
            }
            // Passes the plain run and also the quote or backslash that ended it.
            m_index += plain + 1;
            if (rest[plain] == '"')
            {
                text = unescaped is null ? rest[..plain].ToString() : unescaped.Append(rest[..plain]).ToString();
                return true;
            }
            unescaped ??= new StringBuilder();
            if (!ParseEscape(unescaped.Append(rest[..plain])))
            {
                return false;
            }
        }
        return false;
    }

    /// <summary>Reads what follows a backslash. An unknown escape is dropped.</summary>
    private bool ParseEscape(StringBuilder text)
    {
        if (m_index >= m_text.Length)
        {
            return false;
        }
        char kind = m_text[m_index++];
        if (kind != 'u')
        {
            // Both strings keep the same order: n is at index 5 of the first, and the line feed at
            // index 5 of the second.
            int known = "\"\\/bfnrt".IndexOf(kind, StringComparison.Ordinal);
            _ = known < 0 ? text : text.Append("\"\\/\b\f\n\r\t"[known]);
            return true;
        }
        // Four hex digits make one UTF-16 unit, so a character beyond 16 bits takes two such
        // escapes in a row.
        if (m_text.Length - m_index < 4 || !ushort.TryParse(m_text.Slice(m_index, 4), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out ushort unit))
        {
            return false;
        }
        m_index += 4;
        text.Append((char)unit);
        return true;
    }

    /// <summary>Reads a number; what looks like one but is none becomes a text.</summary>
    private IJsonObject ParseNumber()
    {
        EatWhitespace();
        int length = m_text[m_index..].IndexOfAnyExcept("0123456789+-.eE");
        ReadOnlySpan<char> run = m_text.Slice(m_index, length < 0 ? m_text.Length - m_index : length);
        m_index += run.Length;
        // Without a point an exponent still works if the result is whole: 1e3 gives 1000, but 1e-3
        // or a number too large for long ends as a text.
        if (run.Contains('.'))
        {
            if (double.TryParse(run, NumberStyles.Any, CultureInfo.InvariantCulture, out double number) && double.IsFinite(number))
            {
                return JSONDouble.Create(number);
            }
        }
        else if (long.TryParse(run, NumberStyles.Any, CultureInfo.InvariantCulture, out long whole))
        {
            return JSONLong.Create(whole);
        }
        return JSONString.Create(run.ToString());
    }

    private Token LookAhead()
    {
        int start = m_index;
        Token next = NextToken();
        m_index = start;
        return next;
    }

    /// <summary>
    /// Of a string or number only the first character is consumed, so ParseValue calls their
    /// parsers after LookAhead instead.
    /// </summary>
    private Token NextToken()
    {
        EatWhitespace();
        ReadOnlySpan<char> rest = m_text[m_index..];
        if (rest.IsEmpty)
        {
            return Token.None;
        }
        (Token token, int length) = rest[0] switch
        {
            '{' => (Token.CurlyOpen, 1),
            '}' => (Token.CurlyClose, 1),
            '[' => (Token.SquaredOpen, 1),
            ']' => (Token.SquaredClose, 1),
            ':' => (Token.Colon, 1),
            ',' => (Token.Comma, 1),
            '"' => (Token.String, 1),
            '-' or (>= '0' and <= '9') => (Token.Number, 1),
            't' when rest.StartsWith("true") => (Token.True, 4),
            'f' when rest.StartsWith("false") => (Token.False, 5),
            'n' when rest.StartsWith("null") => (Token.Null, 4),
            _ => (Token.None, 0),
        };
        m_index += length;
        return token;
    }

    private void EatWhitespace()
    {
        // A negative result means that only whitespace is left.
        int length = m_text[m_index..].IndexOfAnyExcept(" \t\n\r");
        m_index = length < 0 ? m_text.Length : m_index + length;
    }
}
