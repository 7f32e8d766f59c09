using Corvane.Gui.Spending;

namespace Corvane.Spending;

/// <summary>A place from which items come, or where the player can complete tasks.</summary>
/// <remarks>Features register their places, and <see cref="Origins"/> finds the right one.</remarks>
public abstract class Origin : IFeaturePart
{
    /// <summary>The item source that this origin stands for, such as <see cref="ItemSource.Cargoport"/> for the port. Null if there is none.</summary>
    public ItemSource? Source { get; init; }

    /// <summary>Returns whether a stack comes from this place. Only needed for stacks without a matching <see cref="Source"/>, such as currencies.</summary>
    public Predicate<ItemStack> Gives { get; init; } = _ => false;

    /// <summary>The quest trigger that the player's actions at this place raise, or null.</summary>
    public Quests.QuestTrigger? Trigger { get; init; }

    /// <summary>Returns whether the player can complete a task at this place. Only needed for tasks without a matching <see cref="Trigger"/>.</summary>
    public Predicate<QuestStep> Serves { get; init; } = _ => false;

    /// <summary>Determines the message for players who lack something that comes from this place.</summary>
    public NotEnoughResourcesPopup.ScreenType Shortage { get; init; }

    /// <summary>Whether the player can already use this place.</summary>
    public virtual bool IsOpen => true;

    /// <summary>Returns the name of what produces the item, such as a building. Null if a name wouldn't help the player.</summary>
    public virtual LString? GetName(ItemId item) => null;

    /// <summary>Takes the player to this place, wherever they are.</summary>
    /// <param name="stack">The item that the player needs. <see cref="ItemStack.None"/> stands for anything from this place.</param>
    /// <param name="needTap">Whether to open the place as if the player had clicked it.</param>
    public abstract Task Show(ItemStack stack, bool needTap);
}
