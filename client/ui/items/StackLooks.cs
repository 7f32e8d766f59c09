namespace Corvane.Gui;

/// <summary>Tells how things look that no record of the configuration describes: the score of an event, the tiles of a puzzle, what an expedition finds.</summary>
public interface IStackLook
{
    Sprite? GetIcon(ItemStack stack);

    LString? GetName(ItemStack stack);

    LString? GetDescription(ItemStack stack);
}

/// <summary>The features that own such things answer for them: <c>StackLooks.Add(StackType.EventScore, new ScoreLook())</c>.</summary>
public static class StackLooks
{
    static readonly Dictionary<StackType, IStackLook> Looks = [];

    /// <summary>Replaces who answered before.</summary>
    public static void Add(StackType type, IStackLook look) => Looks[type] = look;

    internal static IStackLook? Of(ItemStack stack) => Looks.GetValueOrDefault(stack.stackType);
}
