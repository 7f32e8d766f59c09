using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Shows by how much a winning streak multiplies the points. After a game, shows the old streak until <see cref="PlayAnimation"/> is called.</summary>
public sealed class EventStreakRenderer : PromoBlockRenderer
{
    readonly SimpleList<EventMinigameStreakItem, EventMinigameStreakItem.Data> _multipliers =
        new(() => new EventMinigameStreakItem()) { container = new Panel { With = [new Row { Gap = 10, FitsWidth = true, FitsHeight = true }] } };

    /// <summary>The indices of the factor that is lit and of the one that applies now. 0 is the factor 1, without a streak.</summary>
    int _previousIndex, _currentIndex;

    public EventStreakRenderer()
    {
        Rect.Size = new(480, 84);
        Children = [_multipliers.container.In(Anchor.Left)];
    }

    public EventMinigameStreakItem CurrentMultiplier => _multipliers.GetElement(_currentIndex);

    /// <summary>Shows the streak, or nothing if the event uses the <see cref="EventX2Renderer"/> instead, as the river race does.</summary>
    protected override void Show(PromoView.Data data)
    {
        if (data.promo is not TLEEventPromoBehaviour { Progress: { } progress, Data.StreakRewardCoef: { Count: > 0 } factors })
        {
            Object.Active = false;
            return;
        }
        Object.Active = true;
        bool isAfterGame = data is MinigamesMainScreen.Data { gameResult: not null };
        // The last factor also applies to longer streaks.
        _currentIndex = Math.Min(progress.StreakCount, factors.Count);
        _previousIndex = isAfterGame ? Math.Min(progress.PreviousStreak, factors.Count) : _currentIndex;
        _multipliers.SetData(factors.Prepend(1).Select((factor, index) => new EventMinigameStreakItem.Data(factor, isOn: index == _previousIndex)));
    }

    /// <summary>Animates the change from the previous streak to the current one.</summary>
    public void PlayAnimation()
    {
        if (_previousIndex == _currentIndex || !Object.Active)
            return;
        ShowCurrent();
        CurrentMultiplier.Activate();
    }

    /// <summary>Skips the animation if the streak is hidden before it.</summary>
    protected override void OnDisable() => ShowCurrent();

    void ShowCurrent()
    {
        foreach (var factor in _multipliers.Elements)
            factor.SetActive(factor == CurrentMultiplier);
        _previousIndex = _currentIndex;
    }
}
