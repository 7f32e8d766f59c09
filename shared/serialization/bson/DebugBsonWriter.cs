using System.Globalization;
using System.Text;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Writes documents as indented text for logs. The text resembles JSON, but isn't escaped and can't be read back.</summary>
public sealed class DebugBsonWriter() : BsonWriter(Limits)
{
    static readonly JsonWriterSettings Limits = new();

    readonly StringBuilder _text = new();

    /// <summary>
    /// The states of the open documents and arrays, which tell whether they already have elements. The first entry stands
    /// for the text outside of all documents.
    /// </summary>
    readonly Stack<WriterState> _states = new([WriterState.Toplevel]);

    int _indent;

    /// <summary>
    /// The nesting level of the secret member that is being written, such as a token. Texts at this level and at deeper
    /// ones are masked.
    /// </summary>
    int _secretLevel = int.MaxValue;

    enum WriterState : byte
    {
        StartDocument,
        Document,
        StartArray,
        Array,
        Toplevel,
    }

    public override long Position => _text.Length;

    public static string ToText(IByteBuffer document)
    {
        // The BSON library reads the whole document by recursion, so check its depth first.
        using (var reader = BsonInput.Open(document))
            BsonInput.CheckNesting(reader);
        using var writer = new DebugBsonWriter();
        writer.WriteRawBsonDocument(document);
        return writer.ToString();
    }

    public void Clear()
    {
        _text.Clear();
        _states.Clear();
        _states.Push(WriterState.Toplevel);
        _indent = 0;
    }

    public override string ToString() => _text.ToString();

    public override void Close()
    {
    }

    public override void Flush()
    {
    }

    public override void WriteName(string name)
    {
        if (_states.Peek() == WriterState.StartDocument)
            Replace(WriterState.Document);
        else
            _text.Append(',');
        WriteLine();
        _text.Append('"').Append(name).Append("\": ");
        if (_indent <= _secretLevel)
            _secretLevel = Secrets.IsSecret(name) ? _indent : int.MaxValue;
    }

    public override void WriteStartDocument()
    {
        base.WriteStartDocument();
        Open('{', WriterState.StartDocument);
    }

    public override void WriteEndDocument()
    {
        base.WriteEndDocument();
        Close('}', WriterState.StartDocument);
    }

    public override void WriteStartArray()
    {
        base.WriteStartArray();
        Open('[', WriterState.StartArray);
    }

    public override void WriteEndArray()
    {
        base.WriteEndArray();
        Close(']', WriterState.StartArray);
    }

    public override void WriteBoolean(bool value) => Write(value ? "true" : "false");

    public override void WriteInt32(int value) => Write(value.ToString(CultureInfo.InvariantCulture));

    public override void WriteInt64(long value) => Write(value.ToString(CultureInfo.InvariantCulture));

    public override void WriteDateTime(long value) => WriteInt64(value);

    public override void WriteTimestamp(long value) => WriteInt64(value);

    public override void WriteDouble(double value) => Write(((float)value).ToString(CultureInfo.InvariantCulture));

    public override void WriteDecimal128(Decimal128 value) => Write(value.ToString());

    public override void WriteString(string value) => Write($"\"{(_indent >= _secretLevel ? Secrets.Mask(value) : value)}\"");

    public override void WriteSymbol(string value) => Write($"<{value}>");

    public override void WriteJavaScript(string code) => Write($"[[{code}]]");

    public override void WriteJavaScriptWithScope(string code) => WriteJavaScript(code);

    public override void WriteBinaryData(BsonBinaryData binaryData) => WriteBytes(binaryData.Bytes);

    public override void WriteBytes(byte[] bytes) => WriteString(Convert.ToHexStringLower(bytes));

    public override void WriteObjectId(ObjectId objectId) => Write(objectId.ToString());

    public override void WriteRegularExpression(BsonRegularExpression regex) => Write($"/{regex}/");

    public override void WriteNull() => Write("null");

    public override void WriteUndefined() => Write("undefined");

    public override void WriteMinKey() => Write("min");

    public override void WriteMaxKey() => Write("max");

    void Write(string value)
    {
        Separate();
        _text.Append(value);
    }

    void Open(char bracket, WriterState state)
    {
        Separate();
        _text.Append(bracket);
        _indent++;
        _states.Push(state);
    }

    void Close(char bracket, WriterState empty)
    {
        _indent--;
        if (_states.Pop() != empty)
            WriteLine();
        _text.Append(bracket);
    }

    /// <summary>Starts a new line if the next value is an element of an array.</summary>
    void Separate()
    {
        if (_states.Peek() == WriterState.Array)
            _text.Append(',');
        else if (_states.Peek() == WriterState.StartArray)
            Replace(WriterState.Array);
        else
            return;
        WriteLine();
    }

    void Replace(WriterState state)
    {
        _states.Pop();
        _states.Push(state);
    }

    void WriteLine() => _text.Append('\n').Append(' ', Math.Max(0, _indent) * 2);
}
