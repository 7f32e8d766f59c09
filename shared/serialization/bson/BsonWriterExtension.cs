using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Writes arrays that end together with a using block.</summary>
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
