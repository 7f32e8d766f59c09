using System.Numerics;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>The base class for serializers of numbers. Members with the value 0 aren't stored. Stored numbers of other types are converted.</summary>
public abstract class SerializeNumeric<T> : Serializer<T> where T : struct, INumber<T>
{
    public override T Deserialize(BsonReader reader, T current, ref bool changed)
    {
        var value = Read(reader, current);
        // Equals instead of an operator: NaN isn't equal to itself for an operator, so it would always be reported as changed.
        changed |= !value.Equals(current);
        return value;
    }

    public override bool ShouldSerialize(T value) => !value.Equals(T.Zero);

    protected virtual T Read(BsonReader reader, T current) => reader.ReadValue(current);
}

sealed class SerializeSbyte : SerializeNumeric<sbyte>
{
    public override void Serialize(BsonWriter writer, sbyte value) => writer.WriteInt32(value);
}

sealed class SerializeByte : SerializeNumeric<byte>
{
    public override void Serialize(BsonWriter writer, byte value) => writer.WriteInt32(value);
}

sealed class SerializeInt16 : SerializeNumeric<short>
{
    public override void Serialize(BsonWriter writer, short value) => writer.WriteInt32(value);
}

sealed class SerializeInt : SerializeNumeric<int>
{
    public override void Serialize(BsonWriter writer, int value) => writer.WriteInt32(value);
}

/// <summary>Stores large numbers as negative ones with the same bits, because BSON has no unsigned numbers.</summary>
sealed class SerializeUint : SerializeNumeric<uint>
{
    public override void Serialize(BsonWriter writer, uint value) => writer.WriteInt32((int)value);

    protected override uint Read(BsonReader reader, uint current) => (uint)reader.ReadValue((int)current);
}

sealed class SerializeLong : SerializeNumeric<long>
{
    public override void Serialize(BsonWriter writer, long value) => writer.WriteInt64(value);
}

/// <inheritdoc cref="SerializeUint"/>
sealed class SerializeUlong : SerializeNumeric<ulong>
{
    public override void Serialize(BsonWriter writer, ulong value) => writer.WriteInt64((long)value);

    protected override ulong Read(BsonReader reader, ulong current) => (ulong)reader.ReadValue((long)current);
}

sealed class SerializeFloat : SerializeNumeric<float>
{
    public override void Serialize(BsonWriter writer, float value) => writer.WriteDouble(value);
}

sealed class SerializeDouble : SerializeNumeric<double>
{
    public override void Serialize(BsonWriter writer, double value) => writer.WriteDouble(value);
}
