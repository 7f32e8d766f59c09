namespace Corvane.Modules;

// Chooses the player's next level: the first one when the sorting yard has been built, and another one after each victory.
public sealed partial class Blast : IServerEventObserver<Inventory.LevelUpEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>If set, the only level that the player gets. Meant for simulations that test one level, but nothing sets it yet.</summary>
    [NonSerialized] internal BlastLevelData? simulationLevel;

    /// <summary>Whether the player has reached the level for the sorting yard, and has built it.</summary>
    static bool IsOpen => SharedUtils.Satisfied(BlastData.Instance.GetRequirement());

    /// <summary>Whether the sorting yard is open and has a level to play.</summary>
    public bool HasLevel => level != null && IsOpen;

    // The following two methods react to events. If they return true, this module is saved.

    /// <summary>Creates the first level if the sorting yard was already built, but the player's level was too low for it.</summary>
    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data) => level == null && TryCreateLevel();

    /// <summary>Creates the first level when the player has built the sorting yard.</summary>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        level == null && data.sceneId == BlastData.Instance.needCitySlot && TryCreateLevel();

    /// <summary>Replaces the player's level with the next one. Does nothing before the sorting yard is open.</summary>
    /// <returns>Whether this module may have changed. That includes the pool, so the result can be true without a level.</returns>
    bool TryCreateLevel()
    {
        if (!IsOpen)
            return false;
        // If the configuration has no level, the next level-up or login tries again.
        level = ChooseLevel() is { } next ? BlastLevel.Create<EcoBlastLevel>(next) : null;
        return true;
    }

    /// <summary>Returns the next level: always the same one until the tutorial is finished, and then one of the pool.</summary>
    BlastLevelData? ChooseLevel()
    {
        if (simulationLevel != null)
            return simulationLevel;
        return Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast) ? TakeFromPool() : BlastData.Instance.tutorialLevel.ToVariant();
    }

    /// <summary>Takes the next level from the pool, which contains indices of levels. An empty pool first gets all levels again, in random order.</summary>
    BlastLevelData? TakeFromPool()
    {
        var levels = BlastData.Instance.levels;
        // An update of the game may have removed levels.
        pool.RemoveAll(index => index < 0 || index >= levels.Length);
        if (pool.Count == 0)
        {
            pool.AddRange(levels.SelectMany((item, index) => Enumerable.Repeat(index, item.repeat)));
            pool.Shuffle();
        }
        if (pool.Count == 0)
            return null;
        int next = pool[0];
        pool.RemoveAt(0);
        return levels[next].LevelData;
    }
}
