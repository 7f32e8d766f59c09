namespace Corvane;

/// <summary>Lets a host serialize values of the shared logic without knowing their types.</summary>
public interface ISerialization
{
    void Serialize<T>(Stream stream, T value);
    T? Deserialize<T>(Stream stream, T? populate);
    object? Deserialize(Stream stream, Type type, object? populate);
}
