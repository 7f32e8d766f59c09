using MongoDB.Bson;

namespace Corvane.Modules;

// Repairs the module's data, because it can be older than the game's code and configuration.
public sealed partial class Blast : IModuleValidate
{
    /// <summary>Whether <see cref="Validate"/> has something to repair. The client checks this after a login.</summary>
    public bool NeedValidate
    {
        get
        {
            if (this.field != null) // In properties, field alone is a keyword.
                return true;
            if (level != null)
                return level.NeedValidate();
            return IsOpen && BlastData.Instance.levels.Length > 0;
        }
    }

    /// <summary>Adapts the level to the configuration, or chooses one if the player should have a level. Also deletes the board of an older version.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        field = null;
        if (level != null)
            level.Validate();
        else
            TryCreateLevel();
    }

    /// <summary>Called whenever the data was read. Corrects what would make other code fail.</summary>
    public override void Deserialize(SerializeMode mode)
    {
        pool ??= [];
        if (level?.Repair() == false)
            level = null;
    }

    /// <summary>Converts data from an older version of the game. <see cref="Module.v"/> still contains that version.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // Before version 1, profiles didn't contain the number of received daily rewards. There were two, after 5 and 10 victories.
        if (v < 1)
            dailyClaimed = new[] { 5, 10 }.Count(completed => completed <= dailyCompleted);
        // Before version 2, the board was stored outside of the level. The player starts the level again.
        if (v < 2 && level != null && IsOpen)
            level = BlastLevel.Create<EcoBlastLevel>(level.data);
    }
}
