namespace Engine;

/// <summary>Data of the game in an asset of its own: the fields of a class, filled from a file.</summary>
/// <remarks>The file <c>Sounds.data.json</c> holds <c>{ "class": "SoundList", "data": { ... } }</c>. Classes are looked for where templates are.</remarks>
public abstract class DataAsset : Asset;
