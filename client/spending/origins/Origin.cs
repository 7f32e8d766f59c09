using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Spending;

/// <summary>
/// A place from which things come, or where tasks are done. The feature that owns it adds it, and everybody who shows players the way
/// asks <see cref="Origins"/>.
/// </summary>
public abstract class Origin : IFeaturePart
{
    /// <summary>Goods that are made in this way come from there.</summary>
    public ItemSource? Source { get; init; }

    /// <summary>What else comes from there.</summary>
    public Predicate<ItemStack> Gives { get; init; } = _ => false;

    /// <summary>What happens there, as quests count it.</summary>
    public Quests.QuestTrigger? Trigger { get; init; }

    /// <summary>Other tasks of quests that are done there.</summary>
    public Predicate<QuestStep> Serves { get; init; } = _ => false;

    /// <summary>What players are told when they lack something of it.</summary>
    public NotEnoughResourcesPopup.ScreenType Shortage { get; init; }

    /// <summary>The player can go there by now.</summary>
    public virtual bool IsOpen => true;

    /// <summary>What gives this good, by name. Null where that says nothing.</summary>
    public virtual LString? GetName(ItemId item) => null;

    /// <summary>Leads the player there, from wherever they are.</summary>
    /// <param name="stack">What they look for. None: anything that comes from there.</param>
    /// <param name="needTap">Also does there what a tap would do.</param>
    public abstract Task Show(ItemStack stack, bool needTap);
}
