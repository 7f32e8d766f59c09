namespace Corvane.Gui;

/// <summary>What the player drags over buildings of the farm: seeds, a sickle, feed.</summary>
public interface IFarmProductionTool
{
    string Icon { get; }

    LString Name { get; }

    /// <summary>What to do with it.</summary>
    LString Hint { get; }

    /// <summary>How many the player has; none where that says nothing.</summary>
    int? Count { get; }

    /// <summary>How long it takes then.</summary>
    Duration Duration => Duration.Zero;

    /// <summary>What one use is worth.</summary>
    int Experience => 0;

    /// <summary>The player level that unlocks it; 0 once it is.</summary>
    int RequiredLevel => 0;

    /// <summary>The building waits for just this.</summary>
    bool Suits(ProductionEntityBehaviour entity);

    /// <summary>What keeps the player from using it now; null when nothing does.</summary>
    LString? Obstacle(ProductionEntityBehaviour entity);

    /// <summary>Works on a building that it suits, when there is no obstacle.</summary>
    void Apply(ProductionEntityBehaviour entity);
}
