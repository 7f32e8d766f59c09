namespace Corvane.Gui.Shell;

// Finds out where each kind of reward flies, and how it sounds.
public static partial class DropSystem
{
    /// <summary>Plays the sound that a reward makes when it appears, or when it leaves for its counter. Some kinds make none.</summary>
    /// <param name="flyout">True if the reward leaves for its counter, false if it appears.</param>
    public static void PlaySound(ItemStack stack, bool flyout)
    {
        var sounds = SoundConfig.C;
        var (appears, leaves) = stack.stackType switch
        {
            StackType.Currency when stack.IsCurrency(CurrencyType.Money) => (sounds.dropMoney, sounds.flyoutMoney),
            StackType.Currency when stack.IsCurrency(CurrencyType.Cash) => (sounds.dropCash, sounds.flyoutCash),
            StackType.Experience => (sounds.dropXP, sounds.flyoutXP),
            StackType.BlastMoves => (sounds.dropBlastMoves, sounds.flyoutBlastMoves),
            _ when stack.IsAnyItem || stack.stackType is StackType.EventScore or StackType.ExpeditionItem => (sounds.dropItem, sounds.flyoutItem),
            _ => default,
        };
        (flyout ? leaves : appears).PlayOnceInUI();
    }

    /// <summary>Finds or creates the counter to which a reward flies now, or returns null. The result can change whenever a screen opens or closes.</summary>
    internal static IDropTarget? GetTarget(ItemStack stack)
    {
        if (ScreenController.Instance.Peek() is not { } screen)
            return null;
        if ((screen as IDropTargetProvider)?.GetDropTarget(stack) is { } chosenByScreen)
            return chosenByScreen;
        // Goods fly to the barn: to its counter on the main screen, or to a bar that replaces it.
        if (stack.stackType == StackType.Item)
            return ProgressWidgets.Instance; // null only while the game is loading
        if (FindCounter(screen, stack) is { } own)
            return own;
        // A large screen covers the counters of the main screen, so others appear in front of it.
        if (ScreenController.Instance.IsWorldBlurred && ProgressWidgets.Instance?.PlaceCounter(stack) is { } temporary)
            return temporary;
        return FindCounter(MainScreen.Instance, stack) ?? MainScreen.Instance?.AddCounter(stack);
    }

    static IDropTarget? FindCounter(UIScreen? screen, ItemStack stack)
    {
        if (screen != null)
            foreach (var counter in screen.Object.AllBelow<ICounter>(inactive: true))
                if (counter.IsTarget(stack))
                    return counter;
        return null;
    }
}
