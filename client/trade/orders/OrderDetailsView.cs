using Corvane.Gui.Spending;
using Corvane.Network;

namespace Corvane.Gui.Trade;

/// <summary>Shows an order in detail: the customer, the required items and the rewards.</summary>
public sealed class OrderDetailsView : UIComponent
{
    const float PortraitHeight = 156;

    /// <summary>The size of a required item, the gap between two of them, and the width that all may have together, in UI units.</summary>
    const float NeedSize = 140, NeedGap = 26, NeedsWidth = 492;

    static readonly Lkey YouGet = "You get";
    static readonly Lkey NothingChosen = "The next notes are still being written";
    static readonly Lkey Thanks = "Thank you!";

    readonly SimpleList _rewardList = new() { prefab = () => new ItemStackView(62), With = [new Row { Gap = 36, Align = new(.5f) }] };
    readonly Panel _order = new();

    /// <summary>The customer's portrait, and beside its centre the message. A long message extends beyond this row, at the top and at the bottom.</summary>
    readonly Row _customer = new() { Gap = 26, Align = new(0, .5f) };

    /// <summary>The place of the stamp with the customer's thanks, in front of the required items.</summary>
    readonly Panel _thanks = new();

    readonly Label _nothing = Lettering.Plain("", 32, Palette.Mocha).Localized(NothingChosen).Centred();

    public OrderDetailsView()
    {
        var rewards = new Column
        {
            Gap = 10,
            Align = new(.5f),
            With = [(WellShape.Butter with { Radius = 24 }).Drawn()],
            Children = [Lettering.Plain("", 26, Palette.Mocha).Localized(YouGet), _rewardList]
        };
        const float needsTop = 228, needsHeight = 180;
        _order.Add(
            RequiredList.Sized(height: needsHeight).In(Anchor.FillTop, new(0, needsTop, 0, 0)),
            rewards.Sized(height: 138).In(Anchor.FillTop, new(24, needsTop + needsHeight + 12, 24, 0)),
            _customer.Sized(height: PortraitHeight).In(Anchor.TopLeft, new(24, 40, 0, 0)),
            _thanks.On(Anchor.Top, y: 320));
        Children = [_order.In(Anchor.Fill), _nothing.In(Anchor.Fill, 60)];
    }

    public SimpleList RequiredList { get; } =
        new() { prefab = () => new NeedItemStackFull(NeedSize), With = [new Row { Gap = NeedGap, Align = new(.5f) }] };

    /// <summary>Returns all rewards of an order, without experience if the player has reached the highest level.</summary>
    public static ItemStack[] GetRewards(Order order) => [.. order.AllAwards.WithoutUselessExperience()];

    /// <summary>Returns the icon of the first visible reward that passes the test, or null.</summary>
    public UIRect? FindReward(Predicate<ItemStack> isWanted) =>
        _order.Object.Active ? _rewardList.Elements<ItemStackView>().FirstOrDefault(reward => isWanted(reward.Data))?.Rect : null;

    /// <param name="order">The order, or null if none is selected.</param>
    public void Show(Order? order)
    {
        _order.Object.Active = order != null;
        _nothing.Object.Active = order == null;
        if (order == null)
            return;
        RequiredList.SetData(order.required);
        // Four items at full size would be too wide.
        RequiredList.Object.Scale = new(Math.Min(1, NeedsWidth / (order.required.Length * (NeedSize + NeedGap) - NeedGap)));
        _rewardList.SetData(GetRewards(order));
        _thanks.Object.DestroyChildren();
        _customer.Refill(CreateCustomer(order));
    }

    /// <summary>Puts a stamp with the customer's thanks on a completed order. The next order removes it.</summary>
    public void ShowThanks()
    {
        var ink = Tone.Berry.Face;
        var stamp = new Row
        {
            Align = new(.5f),
            Padding = new(34, 20),
            FitsWidth = true,
            FitsHeight = true,
            With = [new PlateShape(Palette.Card.Face.Fade(.86f), 26) { Line = (ink, 7) }.Drawn()],
            Children = [Lettering.Plain("", 52, ink).Localized(Thanks)],
            Object = { Angles = new(0, 0, 9) }
        };
        _thanks.Add(stamp);
        stamp.Animate(1.7f, 1, .12f, size => stamp.Object.Scale = new(size), Ease.InCubic).InRealTime();
    }

    /// <summary>Creates the portrait and the message of the customer. Empty if no character was available for the order.</summary>
    static UIComponent[] CreateCustomer(Order order)
    {
        if (order.character is not { Data: { } person } customer)
            return [];
        // In development builds, the name starts with the type of the order.
        LString name = AppInformation.IsForDevelopers ? new LStringDecorated($"[{order.type}] ", person.caption, null) : person.caption;
        // The player's first order has the number 0, and a message of its own.
        var message = order.i == 0 ? OrderBoardConfig.Instance.firstOrderMessage : person.orderMessages.At(customer.message);
        var words = Lettering.Sentence("", 24).Localized(message);
        words.Rect.PreferredWidth = 252;
        var title = Lettering.Plain("", 28).Localized(name);
        return
        [
            new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF9C7D4), PortraitHeight / 2),
            new Bubble(title, words) { Color = Palette.Butter, TailFrom = new(0, .5f), TailLength = 22, Padding = new(24, 18) }
        ];
    }
}
