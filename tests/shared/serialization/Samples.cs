/*
 * These sample types are filled, stored and read back by the serialization tests. The tests
 * address the fields of Everything by name in their document texts, and StoredFormTests lists them
 * by reflection to put the expected members in order, so renaming or moving a field changes what
 * is compared.
 */
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>A class with members of many types that documents can store.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
class Everything
{
    public sbyte Sbyte;
    public byte Byte;
    public short Short;
    public int Int;
    public uint Uint;
    public long Long;
    public ulong Ulong;
    public float Float;
    public double Double;
    public bool Bool;
    public string? Text;
    public byte[]? Bytes;
    public Tiny Tiny;
    public Key Key;
    public Huge Huge;
    public Timestamp Time;
    public Duration Length;
    public (int, bool) Pair;
    public (string?, string?, Leaf?) Triple;
    public int[]? Array;
    public List<Leaf>? List;
    public Dictionary<string, int>? Map;
    public OrderedHashSet<int>? Set;
    public Leaf? Leaf;
    public Point Point;
    public Vector2 Place;
    public ObjectId Id;
    public AnyObjectWrapper Any;
    public BsonDocument? Document;
    public IByteBuffer? Raw;
}

[SharedSerializable(SharedSerializableMode.Public)]
class Leaf
{
    public int Number;
    public string? Name;
    /// <summary>
    /// Starts as an empty list, not null, so even an untouched Leaf is stored as { "Leaves" : [] }.
    /// </summary>
    public List<Leaf> Leaves = [];
}

[SharedSerializable]
struct Point(int x, int y)
{
    public int X = x, Y = y;
}

/// <summary>
/// Negative is stored as 255, whereas the negative value of Key stays -3.
/// </summary>
enum Tiny : sbyte { None = 0, Negative = -1 }

enum Key { None = 0, First = 1, Second = 2, Negative = -3 }

enum Huge : ulong { None = 0, All = ulong.MaxValue }
