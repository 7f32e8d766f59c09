namespace Engine;

/// <summary>The base class of assets that hold data of the game. A JSON file names the class and fills its fields.</summary>
/// <remarks>
/// For example, the file <c>SoundConfig.data.json</c> contains <c>{ "class": "SoundConfig", "data": { ... } }</c>.
/// The class must be in an assembly that the <see cref="AssetStore"/> searches.
/// </remarks>
public abstract class DataAsset : Asset;
