namespace Corvane.Gui;

/// <summary>Returns the icon, name and description of stacks that have no record in the configuration, such as the score of an event.</summary>
public interface IStackLook
{
    Sprite? GetIcon(ItemStack stack);

    LString? GetName(ItemStack stack);

    LString? GetDescription(ItemStack stack);
}

/// <summary>The icons and names of stacks without a record. Add them at launch: <c>StackLooks.Add(StackType.EventScore, new ScoreLook())</c>.</summary>
public static class StackLooks
{
    static readonly Dictionary<StackType, IStackLook> Looks = [];

    public static void Add(StackType type, IStackLook look) => Looks[type] = look;

    internal static IStackLook? Of(ItemStack stack) => Looks.GetValueOrDefault(stack.stackType);
}
