namespace Corvane.Tests;

/// <summary>
/// Checks that client and built-in server can start at the same time, although their threads create serializers for classes that
/// refer to each other.
/// </summary>
public class SerializersAtStartTests
{
    static readonly Type[] Tags = [typeof(byte), typeof(short), typeof(int), typeof(long), typeof(float), typeof(double), typeof(char), typeof(bool)];

    [Fact]
    public async Task SerializersCreatedOnTwoThreadsCauseNoDeadlock()
    {
        foreach (var tag in Tags)
        {
            // The generic classes get another type argument in each round, so that their static constructors run again.
            using var start = new Barrier(2);
            var both = Task.WhenAll(Write(typeof(Left<>), tag, start), Write(typeof(Right<>), tag, start));
            string[] texts = await both.WaitAsync(TimeSpan.FromSeconds(30));
            Assert.Equal(["""{ "Name" : "left" }""", """{ "Name" : "right" }"""], texts);
        }
    }

    static Task<string> Write(Type definition, Type tag, Barrier start) => Task.Factory.StartNew(() =>
    {
        var type = definition.MakeGenericType(tag);
        start.SignalAndWait();
        return Serialization.SerializeToString<object>(Activator.CreateInstance(type)!);
    }, TaskCreationOptions.LongRunning);

    [SharedSerializable(SharedSerializableMode.Public)]
    public class Left<T>
    {
        static Left() => Serialization.AddSerializer(new RegularObjectSerializer<Left<T>>());

        public Right<T>? Other;
        public string Name = "left";
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public class Right<T>
    {
        static Right() => Serialization.AddSerializer(new RegularObjectSerializer<Right<T>>());

        public List<Left<T>>? Others;
        public string Name = "right";
    }
}
