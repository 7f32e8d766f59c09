using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Shows by how much a winning streak multiplies the points. After a game, shows the old streak until <see cref="PlayAnimation"/> is called.</summary>
public sealed class EventStreakRenderer : PromoBlockRenderer
{
    readonly SimpleList<EventMinigameStreakItem, EventMinigameStreakItem.Data> _multipliers =
        new(() => new EventMinigameStreakItem()) { container = new Panel { With = [new Row { Gap = 10, FitsWidth = true, FitsHeight = true }] } };

    int _previousIndex = -1, _currentIndex;

    public EventStreakRenderer()
    {
        Rect.Size = new(480, 84);
        Children = [_multipliers.container];
        _multipliers.container.Rect.Anchor = Anchor.Left;
    }

    public EventMinigameStreakItem CurrentMultiplier => _multipliers.GetElement(_currentIndex);

    /// <summary>Shows the streak, or nothing if the event has no rewards for streaks.</summary>
    protected override void Show(PromoView.Data data)
    {
        var promo = data.promo as TLEEventPromoBehaviour;
        var steps = promo?.Data.StreakRewardCoef ?? [];
        Object.Active = steps.Count > 0 && promo!.Progress != null;
        if (!Object.Active)
            return;
        var progress = promo!.Progress!;
        _currentIndex = Math.Min(progress.StreakCount, steps.Count);
        _previousIndex = data is MinigamesMainScreen.Data { gameResult: not null } ? Math.Min(progress.PreviousStreak, steps.Count) : _currentIndex;
        _multipliers.SetData(steps.Prepend(1).Select((count, index) => new EventMinigameStreakItem.Data(count, index == _previousIndex)));
    }

    /// <summary>Animates the change from the previous streak to the current one.</summary>
    public void PlayAnimation()
    {
        if (_previousIndex == _currentIndex || !Object.Active)
            return;
        _multipliers.GetElement(_previousIndex).Deactivate();
        CurrentMultiplier.Activate();
        _previousIndex = _currentIndex;
    }

    protected override void OnDisable()
    {
        if (_previousIndex == _currentIndex)
            return;
        for (int i = 0; i < _multipliers.itemsCount; i++)
            _multipliers.GetElement(i).SetActive(i == _currentIndex);
        _previousIndex = _currentIndex;
    }
}
