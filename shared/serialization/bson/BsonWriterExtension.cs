using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Lets code write an array in a <c>using</c> block, at whose end the array is closed.</summary>
public static class BsonWriterExtension
{
    public static IDisposable WriteArray(this BsonWriter writer)
    {
        writer.WriteStartArray();
        return new End(writer.WriteEndArray);
    }

    sealed class End(Action write) : IDisposable
    {
        Action? _write = write;

        public void Dispose()
        {
            var write = _write;
            _write = null;
            write?.Invoke();
        }
    }
}
