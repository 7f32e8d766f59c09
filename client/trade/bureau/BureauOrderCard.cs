using Corvane.Gui.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The card on the bureau's desk. It shows the current order, or the pause until the next series of orders.</summary>
/// <remarks>Its texts TimerText and DrawingPlans are in <see cref="BureauOrderScreen"/>, because their keys contain the name of that class.</remarks>
sealed class BureauOrderCard : UIComponent
{
    readonly BlockButton _completeButton, _speedupButton;
    readonly Label _orderTimerText = Lettering.Plain("", 26, Palette.Mocha).Centred(), _messageText = Lettering.Sentence("", 30);
    readonly Label _pauseText = Lettering.Plain("", 34).Localized(BureauOrderScreen.DrawingPlans).Centred();
    readonly TimeLabel _orderTimer = new("", Palette.Mocha, 34), _cooldownTimer = new("", Palette.Cocoa, 50);
    readonly SimpleList _awards = new()
    {
        prefab = () => new ItemStackView(72),
        With = [(WellShape.Butter with { Radius = 28 }).Drawn(), new Row { Gap = 50, Align = new(.5f) }]
    };

    /// <summary>The two panels of the card, for the order and for the pause, which the rules call cooldown. Only one of them is visible.</summary>
    readonly Panel _orderPanel, _cooldownState;

    /// <summary>Creates the card with the buttons that complete the order and end the pause. The screen handles their clicks.</summary>
    public BureauOrderCard(BlockButton completeButton, BlockButton speedupButton)
    {
        _completeButton = completeButton;
        _speedupButton = speedupButton;
        _orderPanel = CreatePanel(CreateOrder().In(Anchor.Fill, new(26, 10, 26, 0)), completeButton);
        _cooldownState = CreatePanel(CreatePause().In(Anchor.Fill, new(0, 40, 0, 0)), speedupButton);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 36, 9) }];
        Children = [_orderPanel.In(Anchor.Fill), _cooldownState.In(Anchor.Fill)];
    }

    public SimpleList RequiredList { get; } = new() { prefab = () => new NeedItemStackFull(160), With = [new Row { Gap = 26, Align = new(.5f) }] };

    /// <summary>The centre of the order's awards, in screen pixels.</summary>
    public Vector2 AwardsPosition => _awards.Rect.ScreenAt(.5f, .5f);

    static ArchitectureBureau Module => ArchitectureBureau.InstanceReadonly;

    /// <param name="order">The current order, or null to show the pause.</param>
    public void Show(ArchitectureBureau.Order? order)
    {
        _orderPanel.Object.Active = order != null;
        _cooldownState.Object.Active = order == null;
        var person = order?.character;
        _orderTimerText.Localized(person == null ? null : BureauOrderScreen.TimerText[person.caption]);
        _messageText.Localized(person?.bureauMessages.At(Module.messages[person]));
        UpdateItems(order);
        UpdateTime();
    }

    /// <summary>Leaves the card empty while the awards of a completed order fly to their counters.</summary>
    public void HideOrder() => _orderPanel.Object.Active = false;

    /// <summary>Updates the items and awards of the order, which depend on the player's items and perks. Does nothing without an order.</summary>
    public void UpdateItems(ArchitectureBureau.Order? order)
    {
        if (order == null)
            return;
        RequiredList.SetData(order.required);
        _completeButton.SetToneFor(order.required);
        _awards.SetData(order.AwardWithPerks.WithoutUselessExperience());
    }

    /// <summary>Updates the remaining time of the series or of the pause, and the price for ending the pause. Must be called every second.</summary>
    public void UpdateTime()
    {
        if (Module.IsCooldown)
        {
            _cooldownTimer.Text = Module.CooldownTime.TimeLeft.GetFormatter().Countdown;
            _speedupButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Module.CooldownTime));
        }
        else
            _orderTimer.Text = Module.endTime.TimeLeft.GetFormatter().Countdown;
    }

    static Panel CreatePanel(Column content, BlockButton button) =>
        new() { Children = [content, button.Sized(height: 120).In(Anchor.FillBottom, new(36, 0, 36, 42))] };

    Column CreateOrder() => new()
    {
        Gap = 14,
        Align = new(.5f, 1),
        Children =
        [
            new Column { Align = new(.5f, 1), Children = [_orderTimerText.Sized(540, 72), _orderTimer.Sized(height: 42)] },
            _messageText.Sized(512, 84),
            RequiredList.Sized(540, 190),
            _awards.Sized(520, 122)
        ]
    };

    Column CreatePause() => new() { Align = new(.5f, 1), Children = [Icons.Image("paperTube", 300), _pauseText.Sized(500, 170), _cooldownTimer] };
}
