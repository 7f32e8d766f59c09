namespace Corvane.Modules;

// Adds objects to existing farms that a new version of the game has brought: the entries of HomeSceneData.hardSpawn.
public sealed partial class PlayerMap : IModuleValidate
{
    /// <summary>The index of the next entry that must be added to this farm. Equal to the number of entries if the farm has all of them.</summary>
    public int lastHardSpawn { get; internal set; }

    public bool NeedValidate => lastHardSpawn < Scene.hardSpawn.Length;

    /// <summary>Adds the objects that are still missing. The player must build those that are buildings.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        // Damaged profiles can contain a negative index.
        lastHardSpawn = Math.Max(lastHardSpawn, 0);
        for (; lastHardSpawn < Scene.hardSpawn.Length; lastHardSpawn++)
            Spawn(Scene.hardSpawn[lastHardSpawn], spawnBuilt: false);
    }

    /// <summary>Marks all entries as added. A new farm already contains what it needs.</summary>
    void SkipHardSpawn() => lastHardSpawn = Scene.hardSpawn.Length;
}
