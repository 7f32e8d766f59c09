namespace Corvane.Gui.Shell;

/// <summary>The target of goods that fly to the barn: its counter on the main screen or, while that is hidden, a bar with its fill level.</summary>
/// <param name="goals">The bars of goals. When goods fly to the barn, waiting goals can appear, too.</param>
sealed class BarnTarget(FreePlacement placement, ProgressWidgetQueue goals) : IDropTarget
{
    public ProgressWidgetView Bar { get; } = new();

    /// <summary>The counter on the main screen. Null while it is hidden, and until the bar has faded out.</summary>
    IDropTarget? MainCounter => !Bar.IsShown && MainScreen.Instance is { ShowsCounters: true } main ? main.Part<IGoodsCounter>() : null;

    public void StartFly(ItemStack stack)
    {
        if (TaleProgressWidgetData.Find(stack.itemId) is { } goal)
            goals.Add(goal, tryShowWidgets: true);
        if (MainCounter != null)
        {
            goals.TryShowQueuedWidgets();
            return;
        }
        placement.Place(Bar);
        if (!Bar.IsShown)
            Bar.SetData(new StorageLimitWidgetData());
        Bar.FadeIn(_ => goals.TryShowQueuedWidgets());
    }

    public Vector2 GetFlyDestination() => MainCounter?.GetFlyDestination() ?? Bar.GetFlyDestination();

    public void EndFly(ItemStack stack)
    {
        MainCounter?.EndFly(stack);
        if (!Bar.IsShown)
            return;
        Bar.RestartPunchTween();
        Bar.FadeOut(_ => goals.OnFadeOutComplete());
    }
}
