using System.Text;
using System.Text.Json;

namespace Corvane;

/// <summary>Reads JSON with comments and trailing commas, and remembers the line of each value.</summary>
public static class PackText
{
    /// <exception cref="PackException">The text isn't valid JSON, or an object contains two members with the same name.</exception>
    public static PackNode Read(PackFile file)
    {
        var text = file.Text.Span;
        if (text.StartsWith(Encoding.UTF8.Preamble))
            text = text[Encoding.UTF8.Preamble.Length..];
        var reader = new Reader(file.Name, text);
        try
        {
            return reader.ReadAll();
        }
        catch (JsonException exception)
        {
            throw new PackException([new(file.Name, (int)(exception.LineNumber ?? 0) + 1, FirstSentence(exception.Message))]);
        }
        // A text isn't valid Unicode, usually because the file has another encoding than UTF-8.
        catch (InvalidOperationException exception)
        {
            throw new PackException([new(file.Name, reader.Line(), exception.Message)]);
        }
        catch (PackValueException exception)
        {
            throw new PackException([exception.Error]);
        }
    }

    /// <summary>Removes the position that the JSON library adds to its messages, because the error already contains it.</summary>
    static string FirstSentence(string message) => message.Split(" LineNumber:")[0];

    ref struct Reader(string file, ReadOnlySpan<byte> text)
    {
        readonly ReadOnlySpan<byte> _text = text;
        Utf8JsonReader _json = new(text, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });

        /// <summary>The position in the text up to which <see cref="_line"/> counts the lines.</summary>
        int _countedTo;

        int _line = 1;

        public PackNode ReadAll()
        {
            _json.Read();
            var node = ReadValue();
            _json.Read(); // Throws an exception if anything follows the value.
            return node;
        }

        PackNode ReadValue()
        {
            switch (_json.TokenType)
            {
                case JsonTokenType.StartObject:
                    return ReadObject();
                case JsonTokenType.StartArray:
                    var array = Node(PackNodeKind.Array);
                    while (_json.Read() && _json.TokenType != JsonTokenType.EndArray)
                        array.Items.Add(ReadValue());
                    return array;
                case JsonTokenType.String:
                    return Node(PackNodeKind.Text, _json.GetString()!);
                case JsonTokenType.Number:
                    return Node(PackNodeKind.Number, Encoding.UTF8.GetString(_json.ValueSpan));
                case JsonTokenType.True or JsonTokenType.False:
                    return Node(PackNodeKind.Boolean, _json.TokenType == JsonTokenType.True ? "true" : "false");
                default:
                    return Node(PackNodeKind.Null);
            }
        }

        PackNode ReadObject()
        {
            var node = Node(PackNodeKind.Object);
            while (_json.Read() && _json.TokenType != JsonTokenType.EndObject)
            {
                string name = _json.GetString()!;
                int line = Line();
                _json.Read();
                if (!node.Members.TryAdd(name, ReadValue()))
                    throw new PackValueException(new() { File = file, Line = line, Kind = PackNodeKind.Text }, $"the object contains '{name}' twice");
            }
            return node;
        }

        PackNode Node(PackNodeKind kind, string text = "") => new() { File = file, Line = Line(), Kind = kind, Text = text };

        /// <summary>Returns the line of the current value or name. Counts on from the last call, so that each part of the text is searched only once.</summary>
        public int Line()
        {
            int start = (int)_json.TokenStartIndex;
            _line += _text[_countedTo..start].Count((byte)'\n');
            _countedTo = start;
            return _line;
        }
    }
}
