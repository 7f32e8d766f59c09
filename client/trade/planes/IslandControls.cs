using Corvane.Gui.Spending;
using PopUpState = Corvane.Gui.Trade.IslandView.PopUpState;

namespace Corvane.Gui.Trade;

/// <summary>The part below the picture of an island: its name with the control for the next step, or the card of an island to which planes can fly.</summary>
sealed class IslandControls : UIComponent
{
    readonly IslandView _view;
    readonly Label _name = Lettering.Outlined("", 34).Centred();
    readonly BlockButton _levelLockedButton = new(Tone.Off) { FontSize = 28 };
    readonly BlockButton _buyButton = new BlockButton(Tone.Leaf) { FontSize = 32 }.Localized(IslandView.ExploreIsland);
    readonly Row _waiting = new() { Gap = 12, Align = new(.5f) };
    readonly Bar _islandTimer = new(Tone.Sky);
    readonly BlockButton _speedUpIslandButton = new(Tone.Plum, radius: 20) { Glyph = "speedUp", FontSize = 30 };
    readonly Column _card;
    Tween? _highlight;

    public IslandControls(HydroplanScreen screen, IslandView view)
    {
        _view = view;
        _card = CreateCard(view);
        _name.Localized(Island.caption);
        _levelLockedButton.Localized(GlobalKeys.LevelNumber[Island.requiredLevel]).Clicked = view.SelectLevelLocked;
        _buyButton.Clicked = () => view.BuyIsland().Forget();
        _speedUpIslandButton.Clicked = () => screen.PayOnce(view.SpeedUpIsland).Forget();
        _waiting.Add(_islandTimer.Sized(160, 42), _speedUpIslandButton.Sized(160, 72));
        With = [new Column { Align = new(.5f, 1) }];
        Children = [_name.Sized(360, 48), _levelLockedButton.Sized(190, 60), _buyButton.Sized(330, 80), _waiting.Sized(340, 80), _card];
    }

    /// <summary>The button for the current step. It explains what is missing, buys the island, ends the waiting time or opens the island's popup.</summary>
    public UIComponent SelectButton => _view.GetState() switch
    {
        PopUpState.Locked => _levelLockedButton,
        PopUpState.NotBuy => _buyButton,
        PopUpState.TimerNotPassed => _speedUpIslandButton,
        _ => _card,
    };

    HydroplaneIslandData Island => _view.Island;

    public void Show(PopUpState state)
    {
        _name.Object.Active = state != PopUpState.Ready;
        _levelLockedButton.Object.Active = state == PopUpState.Locked;
        _buyButton.Object.Active = state == PopUpState.NotBuy;
        _waiting.Object.Active = state == PopUpState.TimerNotPassed;
        _card.Object.Active = state == PopUpState.Ready;
        if (state == PopUpState.NotBuy)
            _buyButton.ShowCost(Island.islandCost);
        else if (state == PopUpState.TimerNotPassed)
            ShowWaitingTime(_view.ReadyTime);
    }

    /// <summary>Lets the card of the island pulse for some seconds. Does nothing if planes can't fly there yet.</summary>
    public void Highlight(float seconds)
    {
        Unhighlight();
        if (_view.GetState() != PopUpState.Ready)
            return;
        // Every .87 seconds, the card grows by 5 % and shrinks again.
        void Beat(float time) => Object.Scale = new(1 + .05f * MathF.Abs(MathF.Sin(time * 3.6f)));
        _highlight = this.Animate(0, seconds, seconds, Beat, Ease.Linear).InRealTime();
    }

    public void Unhighlight()
    {
        _highlight?.Kill();
        Object.Scale = Vector3.One;
    }

    void ShowWaitingTime(Timestamp end)
    {
        _islandTimer.Value = 1 - end.TimeLeft.value / (float)Math.Max(1, Island.unlockTime.value);
        _islandTimer.Text = end.TimeLeft.GetFormatter().Countdown;
        _speedUpIslandButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(end));
    }

    /// <summary>Creates the card of an island to which planes can fly, with its name, the items there and the duration of a flight.</summary>
    static Column CreateCard(IslandView view)
    {
        const float width = 316;
        var goods = IslandPicture.CreateGoods(view.Island, 74, 14);
        goods.Add(IslandPicture.CreateFlightTime(view.Island));
        return new Column
        {
            Gap = 8,
            Align = new(.5f),
            Padding = new(26, 0, 26, 6),
            FitsWidth = true,
            With =
            [
                new ShapeImage { Shape = new BlockShape(Palette.Card with { Lip = Tone.Leaf.Lip }, 28, 8) { Ring = Tone.Leaf.Face } },
                new Button { Clicked = view.Select }
            ],
            Rect = { MinWidth = width },
            Children = [Lettering.Plain("", 30).Localized(view.Island.caption).Centred().Sized(300, 40), goods]
        }.Sized(width, 118);
    }
}
