using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>A reader that returns null, 0 or an empty value for everything. Used to reset members that a document lacks.</summary>
/// <remarks>The reader has no state, so all threads share <see cref="Instance"/>.</remarks>
public sealed class NullBsonReader : BsonReader
{
    public static readonly NullBsonReader Instance = new();

    NullBsonReader() : base(new NullSettings())
    {
        State = BsonReaderState.EndOfDocument;
        CurrentBsonType = BsonType.Null;
    }

    public override BsonType ReadBsonType() => BsonType.EndOfDocument;

    public override bool IsAtEndOfFile() => true;

    public override bool ReadBoolean() => false;

    public override double ReadDouble() => 0;

    public override int ReadInt32() => 0;

    public override long ReadInt64() => 0;

    public override long ReadDateTime() => 0;

    public override long ReadTimestamp() => 0;

    public override Decimal128 ReadDecimal128() => Decimal128.Zero;

    public override ObjectId ReadObjectId() => ObjectId.Empty;

    public override byte[] ReadBytes() => [];

    public override string ReadString() => null!;

    public override string ReadSymbol() => null!;

    public override string ReadJavaScript() => null!;

    public override string ReadJavaScriptWithScope() => null!;

    public override string ReadName(INameDecoder nameDecoder) => null!;

    public override BsonBinaryData ReadBinaryData() => null!;

    public override BsonRegularExpression ReadRegularExpression() => null!;

    public override IByteBuffer ReadRawBsonDocument() => null!;

    public override IByteBuffer ReadRawBsonArray() => null!;

    public override BsonReaderBookmark GetBookmark() => null!;

    public override void ReturnToBookmark(BsonReaderBookmark bookmark)
    {
    }

    public override void ReadStartDocument()
    {
    }

    public override void ReadEndDocument()
    {
    }

    public override void ReadStartArray()
    {
    }

    public override void ReadEndArray()
    {
    }

    public override void ReadNull()
    {
    }

    public override void ReadUndefined()
    {
    }

    public override void ReadMinKey()
    {
    }

    public override void ReadMaxKey()
    {
    }

    public override void SkipName()
    {
    }

    public override void SkipValue()
    {
    }

    public override void Close()
    {
    }

    sealed class NullSettings : BsonReaderSettings
    {
        protected override BsonReaderSettings CloneImplementation() => this;
    }
}
