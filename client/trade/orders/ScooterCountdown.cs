namespace Corvane.Gui.Trade;

/// <summary>Disables the button that completes an order while the scooter is still delivering the previous one, and shows the remaining time.</summary>
sealed class ScooterCountdown(BlockButton button)
{
    /// <summary>Whether the scooter was back at the last update.</summary>
    bool _wasBack;

    Tween? _collectBtnTween;

    static Orderboard Board => Orderboard.InstanceReadonly;

    /// <summary>Must be called when the screen opens. If the scooter is already back, the button then doesn't pulse.</summary>
    public void Begin() => _wasBack = Board.collectTime.Passed;

    /// <summary>Must be called every second while the screen is open.</summary>
    public void UpdateCollectTime()
    {
        bool isBack = Board.collectTime.Passed;
        button.Interactable = isBack;
        button.Price = isBack ? "" : Board.collectTime.TimeLeft.GetFormatter().Countdown;
        if (isBack && !_wasBack)
        {
            _collectBtnTween?.Complete();
            _collectBtnTween = button.Object.ScaleTo(1.07f, .25f, Ease.InOutBack).InRealTime().Repeat(2, backAndForth: true);
        }
        _wasBack = isBack;
    }
}
