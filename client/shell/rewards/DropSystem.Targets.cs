namespace Corvane.Gui.Shell;

// Finds out where each kind of reward flies, and how it sounds.
public static partial class DropSystem
{
    /// <param name="flyout">True if the reward leaves for its counter, false if it appears.</param>
    public static void PlaySound(ItemStack stack, bool flyout) => GetSound(stack, flyout)?.PlayOnceInUI();

    /// <summary>Returns the counter to which a reward flies now, or null. It can change whenever a screen opens or closes.</summary>
    internal static IDropTarget? GetTarget(ItemStack stack)
    {
        if (ScreenController.Instance.Peek() is not { } screen)
            return null;
        if ((screen as IDropTargetProvider)?.GetDropTarget(stack) is { } wanted)
            return wanted;
        return stack.stackType == StackType.Item
            ? ProgressWidgets.Instance
            : FindCounter(screen, stack)
                ?? (ScreenController.Instance.IsWorldBlurred ? ProgressWidgets.Instance?.GetCounter(stack) : null)
                ?? FindCounter(MainScreen.Instance, stack)
                ?? MainScreen.Instance?.AddCounter(stack);
    }

    static IDropTarget? FindCounter(UIScreen? screen, ItemStack stack)
    {
        if (screen != null)
            foreach (var counter in screen.Object.AllBelow<ICounter>(inactive: true))
                if (counter.IsTarget(stack))
                    return counter;
        return null;
    }

    static SoundData? GetSound(ItemStack stack, bool flyout) => stack.stackType switch
    {
        StackType.Currency when stack.IsCurrency(CurrencyType.Money) => flyout ? SoundConfig.C.flyoutMoney : SoundConfig.C.dropMoney,
        StackType.Currency when stack.IsCurrency(CurrencyType.Cash) => flyout ? SoundConfig.C.flyoutCash : SoundConfig.C.dropCash,
        StackType.Experience => flyout ? SoundConfig.C.flyoutXP : SoundConfig.C.dropXP,
        StackType.BlastMoves => flyout ? SoundConfig.C.flyoutBlastMoves : SoundConfig.C.dropBlastMoves,
        StackType.EventScore or StackType.ExpeditionItem => flyout ? SoundConfig.C.flyoutItem : SoundConfig.C.dropItem,
        _ => !stack.IsAnyItem ? null : flyout ? SoundConfig.C.flyoutItem : SoundConfig.C.dropItem,
    };
}
