using Corvane.Gui.Spending;
using Corvane.Network;

namespace Corvane.Gui.Trade;

/// <summary>Shows an order in detail: the customer, the required items and the rewards.</summary>
public sealed class OrderDetailsView : UIComponent
{
    const float NeedSize = 140, NeedGap = 26, NeedsWidth = 492;

    static readonly Lkey YouGet = "You get";
    static readonly Lkey NothingChosen = "The next notes are still being written";
    static readonly Lkey Thanks = "Thank you!";

    readonly SimpleList _rewardList = new() { prefab = () => new ItemStackView(62), With = [new Row { Gap = 36, Align = new(.5f) }] };
    readonly Panel _order = new();

    /// <summary>The customer with the message. It is in front of everything else, so the thanks for a completed order are added to it, too.</summary>
    readonly Panel _person = new();

    readonly Label _nothing = Lettering.Plain("", 32, Palette.Mocha).Localized(NothingChosen).Centred();
    ItemStack[] _rewards = [];

    public OrderDetailsView()
    {
        var rewards = new Column
        {
            Gap = 10,
            Align = new(.5f),
            With = [(WellShape.Butter with { Radius = 24 }).Drawn()],
            Children = [Lettering.Plain("", 26, Palette.Mocha).Localized(YouGet), _rewardList]
        };
        _order.Add(
            RequiredList.Sized(height: 180).In(Anchor.FillTop, new(0, 228, 0, 0)),
            rewards.Sized(height: 138).In(Anchor.FillTop, new(24, 420, 24, 0)),
            _person.In(Anchor.TopLeft));
        Children = [_order.In(Anchor.Fill), _nothing.In(Anchor.Fill, 60)];
    }

    public SimpleList RequiredList { get; } =
        new() { prefab = () => new NeedItemStackFull(NeedSize), With = [new Row { Gap = NeedGap, Align = new(.5f) }] };

    /// <summary>Returns the rewards of an order, including the one for the current tale.</summary>
    public static ItemStack[] GetRewards(Order order)
    {
        var rewards = order.AwardWithPerks.WithoutUselessExperience();
        var taleItem = Tales.InstanceReadonly.GetReward(order);
        return taleItem.exists ? [.. rewards, taleItem] : [.. rewards];
    }

    /// <summary>Returns the icon of the first visible reward that passes the test, or null.</summary>
    public UIRect? FindReward(Predicate<ItemStack> isWanted) => _order.Object.Active ? _rewardList.GetElement(Array.FindIndex(_rewards, isWanted)) : null;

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
        _rewards = GetRewards(order);
        _rewardList.SetData(_rewards);
        _person.Object.DestroyChildren();
        if (order.character is { Data: { } person, message: var line })
        {
            // The player's first order has the number 0.
            var message = order.i == 0 ? OrderBoardConfig.Instance.firstOrderMessage : person.orderMessages.At(line);
            ShowPerson(person, GetName(order, person), message);
        }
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
            Children = [Lettering.Plain("", 52, ink).Localized(Thanks)]
        }.On(Anchor.TopLeft, 266, 320);
        stamp.Object.Angles = new(0, 0, 9);
        _person.Add(stamp);
        stamp.Animate(1.7f, 1, .12f, size => stamp.Object.Scale = new(size), Ease.InCubic).InRealTime();
    }

    /// <summary>Returns the name of the customer. In development builds, it starts with the type of the order.</summary>
    static LString GetName(Order order, CharacterData person) =>
        AppInformation.IsForDevelopers ? new LStringDecorated($"[{order.type}] ", person.caption, null) : person.caption;

    void ShowPerson(CharacterData person, LString name, Lkey? words)
    {
        var message = Lettering.Sentence("", 24).Localized(words);
        message.Rect.PreferredWidth = 252;
        _person.Add(
            new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF9C7D4), 78).In(Anchor.TopLeft, new(24, 40, 0, 0)),
            new Bubble(Lettering.Plain("", 28).Localized(name), message)
            {
                Color = Palette.Butter,
                TailFrom = new(0, .5f),
                TailLength = 22,
                Padding = new(24, 18),
                // Centred beside the portrait, so that even four lines of text don't cover the required items.
                Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(206, -118) },
            });
    }
}
