namespace Corvane.Gui.Story;

/// <summary>The cards of the running tale's actions, below each other in a list that the player can scroll. The fewer there are, the larger they are.</summary>
sealed class TaleCardList
{
    /// <summary>The height of the visible area, and the space above and beside the cards, in UI units. The timer's animation needs that above.</summary>
    const float Height = 784, Headroom = 44, Side = 20;

    readonly TaleScreen _screen;
    readonly Column _column = new() { Gap = 22, FitsWidth = true, FitsHeight = true };
    readonly SimpleList<TaleActionView, TaleActionData> _actionList;

    /// <summary>The actions that have a card, from top to bottom.</summary>
    TaleActionData[] _currentActions = [];

    public TaleCardList(TaleScreen screen)
    {
        _screen = screen;
        _actionList = new(() => new TaleActionView(screen)) { container = _column };
        scrollRect = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _column.Rect };
        scrollRect.Sized(TaleActionViewState.Width + 2 * Side, Height);
    }

    public ScrollView scrollRect { get; }

    /// <summary>The layout for the current number of cards. Each card reads it when it shows its action.</summary>
    public TaleCardLayout Layout => TaleCardLayout.For(_currentActions.Length);

    public IEnumerable<TaleActionView> Views => _actionList.Elements;

    static Tales Module => Tales.InstanceReadonly;

    /// <summary>Shows the cards of those actions that need one, and scrolls to the first, because tutorials point at it.</summary>
    public void Show(IEnumerable<TaleActionData> actions)
    {
        ShowCards(GetActionsToShow(actions));
        scrollRect.Value = Vector2.One;
    }

    /// <summary>Moves a card out of the list. The next ones then move up, and may become larger.</summary>
    /// <param name="isDone">True if the action was completed, false if it has expired.</param>
    public async Task Remove(TaleActionData action, bool isDone)
    {
        if (Find(card => card.Data == action) is { } card)
            await card.Leave(isDone);
        if (_screen.IsGone)
            return;
        // A picture of the old list fades out over the new one, because the other cards jump to their new positions and sizes.
        ScreenController.LastView.Fade(.2f);
        // If the tale has ended in the meantime, its actions have no progress any more.
        ShowCards(_currentActions.Where(shown => shown != action && Module.GetProgress(shown) != null));
    }

    public TaleActionView? Find(Predicate<TaleActionView> match) => _actionList.Find(match);

    public TaleActionView GetFirst() => _actionList.GetElement(0);

    public int GetViewIndex(TaleActionData action) => _actionList.FindIndex(card => card.Data == action);

    /// <summary>Shows a card for each of these actions. A single card is vertically centred.</summary>
    void ShowCards(IEnumerable<TaleActionData> actions)
    {
        _currentActions = [.. actions];
        float above = _currentActions.Length == 1 ? (Height - Layout.Height) / 2 : Headroom;
        _column.Padding = new(Side, above, Side, 30);
        _actionList.SetData(_currentActions);
    }

    /// <summary>Returns the actions that need a card: first completed ones, then timed ones, then all others, the newest first.</summary>
    IEnumerable<TaleActionData> GetActionsToShow(IEnumerable<TaleActionData> actions) =>
        from action in actions
        where Module.IsActiveAndParentsRewarded(action) || Module.CanClaimReward(action)
        let progress = Module.GetProgress(action)!
        orderby progress.CanClaimReward descending,
            progress.IsTimepressing descending,
            // Timed actions: expired ones, the last chance, those with extra time, and the others by their deadline.
            _screen.LooksExpired(progress) descending,
            action is LastChanceTaleActionData descending,
            progress.ExtraTime descending,
            progress.finishTime.value,
            progress.i descending
        select action;
}
