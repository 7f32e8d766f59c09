namespace Corvane;

public static partial class SerializationExtended
{
    /// <summary>Registers the serializers for <see cref="Vector2Int"/> and <see cref="Vector3Int"/>. Called at start-up.</summary>
    public static void Initialize()
    {
        Serialization.AddSerializer(new RegularObjectSerializer<Vector2Int>());
        Serialization.AddSerializer(new RegularObjectSerializer<Vector3Int>());
    }
}
