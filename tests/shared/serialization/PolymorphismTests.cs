using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks values whose class can differ from the declared type of their member.</summary>
public class PolymorphismTests
{
    [Fact]
    public void StoredKindDeterminesTheClass()
    {
        var zoo = new Zoo { Animal = new Cat { Lives = 9, Kind = "cat" }, Others = [new Dog { Kind = "dog", Friend = new Cat { Kind = "cat" } }] };
        var stored = Serialization.Serialize(zoo);
        Assert.Equal("""{ "Animal" : { "Lives" : 9, "Kind" : "cat" }, "Others" : [{ "Kind" : "dog", "Friend" : { "Kind" : "cat" } }] }""", Stored.Text(stored));
        Assert.IsType<Cat>(Assert.IsType<Dog>(Serialization.Deserialize<Zoo>(stored)!.Others[0]).Friend);

        // If the class is the same, the document is read into the existing object. Otherwise, a new object replaces it.
        var cat = zoo.Animal;
        Serialization.Populate(Stored.Buffer("{ Animal : { Lives : 8, Kind : 'cat' } }"), zoo, out _);
        Assert.Same(cat, zoo.Animal);
        Serialization.Populate(Stored.Buffer("{ Animal : { Kind : 'dog' } }"), zoo, out bool changed);
        Assert.IsType<Dog>(zoo.Animal);
        Assert.True(changed);

        // The callback that chooses the class mustn't be called for a missing animal.
        Serialization.Populate(Stored.Buffer("{ Animal : null }"), zoo, out _);
        Serialization.Populate(Stored.Buffer("{ }"), zoo, out _);
        Assert.Null(zoo.Animal);
    }

    [Fact]
    public void UnexpectedSubclassIsRefused()
    {
        Assert.Throws<NotSupportedException>(() => Serialization.Serialize(new Everything { Leaf = new Twig() }));
        var text = Serialization.SerializeToString<object>(new Leaf { Number = 1 });
        Assert.Equal("""{ "Number" : 1, "Leaves" : [] }""", text);
    }

    [Fact]
    public void WrappedObjectIsDecodedOnlyOnce()
    {
        var values = Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(
            Stored.Buffer("{ leaf : { Number : 7 }, list : [1, 2], long : NumberLong(5), date : ISODate('2020-01-01'), none : null }"))!;

        var leaf = values["leaf"];
        Assert.True(leaf.containsRawData);
        Assert.Same(leaf.Get<Leaf>(), leaf.Get<Leaf>());
        Assert.Equal(7, leaf.Get<Leaf>()!.Number);
        Assert.Equal([1, 2], values["list"].Get<List<int>>());
        Assert.Throws<InvalidCastException>(() => values["long"].Get<int>());
        Assert.Null(values["date"].GetRaw());

        // The array is written as a document, which must be readable as a list, too.
        var copy = Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(Serialization.Serialize(values))!;
        Assert.Equal([1, 2], copy["list"].Get<List<int>>());
    }

    [Fact]
    public void TheBsonLibraryUsesTheSameSerializers()
    {
        var leaf = new Leaf { Number = 1 };
        Assert.Equal(Serialization.Serialize(leaf).ToByteArray(), leaf.ToBson());
        Assert.Equal(1, MongoDB.Bson.Serialization.BsonSerializer.Deserialize<Leaf>(leaf.ToBson()).Number);
    }

    class Twig : Leaf;

    [SharedSerializable(SharedSerializableMode.Public)]
    public class Zoo
    {
        public Animal? Animal;
        public List<Animal> Others = [];
    }

    /// <summary>The base class of the animals. Its serializer must support a field of the same class: <see cref="Friend"/>.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public abstract class Animal
    {
        static Animal() => Serialization.AddSerializer(new SerializationExtended.CallbackDiscriminatorSerializer<Animal, string>(
            "Kind", kind => kind == "cat" ? typeof(Cat) : kind == "dog" ? typeof(Dog) : throw new ArgumentException(kind)));

        public string? Kind;
        public Animal? Friend;
    }

    public class Cat : Animal
    {
        public int Lives;
    }

    public class Dog : Animal;
}
