/*
 * Holds one tuft's kind and position, which Grass.AddEntity sets.
 */
namespace Corvane;

[SharedSerializable]
public sealed class GrassEntity
{
    public ItemId id { get; internal set; }

    public float x { get; internal set; }

    public float y { get; internal set; }

    /// <summary>
    /// Looked up by id at each access; throws if that kind doesn't exist.
    /// </summary>
    public GrassEntityData data => GameData.Get<GrassEntityData>(id, throwOnNotFound: true)!;
}
