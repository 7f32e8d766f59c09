namespace Corvane.Gui.Story;

/// <summary>The cards of the running tale's actions, below each other in a list that the player can scroll. The fewer there are, the larger they are.</summary>
sealed class TaleCardList
{
    /// <summary>The height of the visible area, in UI units.</summary>
    const float Height = 784;

    /// <summary>The space above the first card, in UI units. The animation of the card's timer needs it.</summary>
    const float Headroom = 44;

    readonly TaleScreen _screen;
    readonly Column _column = new() { Gap = 22, FitsWidth = true, FitsHeight = true };
    readonly SimpleList<TaleActionView, TaleActionData> _actionList;
    List<TaleActionData> _currentActions = [];

    public TaleCardList(TaleScreen screen)
    {
        _screen = screen;
        _actionList = new(() => new TaleActionView(screen)) { container = new Panel { With = [_column] } };
        scrollRect = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _actionList.container.Rect };
        scrollRect.Sized(TaleActionViewState.Width + 40, Height);
    }

    public ScrollView scrollRect { get; }

    public TaleCardLayout Layout => TaleCardLayout.For(_currentActions.Count);

    public IEnumerable<TaleActionView> Views => _actionList.Elements;

    static Tales Module => Tales.InstanceReadonly;

    /// <summary>Shows the current cards from the first one on.</summary>
    public void Show(IEnumerable<TaleActionData> actions)
    {
        _currentActions = [.. GetActionsToShow(actions)];
        ShowCards();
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
        // If the tale has ended in the meantime, its actions have no progress any more.
        _currentActions = [.. _currentActions.Where(shown => shown != action && Module.GetProgress(shown) != null)];
        ScreenController.LastView.Fade(.2f);
        ShowCards();
    }

    public TaleActionView? Find(Predicate<TaleActionView> match) => _actionList.Find(match);

    public TaleActionView GetFirst() => _actionList.GetElement(0);

    /// <summary>Returns the position of an action's card in the list, or -1.</summary>
    public int GetViewIndex(TaleActionData action) => _actionList.FindIndex(card => card.Data == action);

    /// <summary>Shows a card for each current action. A single card is vertically centred.</summary>
    void ShowCards()
    {
        float above = _currentActions.Count == 1 ? (Height - Layout.Height) / 2 : Headroom;
        _column.Padding = new(20, above, 20, 30);
        _actionList.SetData(_currentActions);
    }

    /// <summary>Returns the actions that need a card: first completed ones, then timed ones, then all others, the newest first.</summary>
    /// <remarks>The order of timed actions: expired ones, the last chance, those with extra time, and the others by their deadline.</remarks>
    IEnumerable<TaleActionData> GetActionsToShow(IEnumerable<TaleActionData> actions) =>
        from action in actions
        where Module.IsActiveAndParentsRewarded(action) || Module.CanClaimReward(action)
        let progress = Module.GetProgress(action)!
        orderby progress.CanClaimReward descending,
            progress.IsTimepressing descending,
            progress.Expired || _screen.ShowReadyToExpireState && progress.CanExpireNow descending,
            action is LastChanceTaleActionData descending,
            progress.ExtraTime descending,
            progress.finishTime.value,
            progress.i descending
        select action;
}
