using Corvane.Gui.Shell;
using Corvane.Town;

namespace Corvane.Gui.Events;

/// <summary>The last page of the newspaper, shown after the town week. Awards that the player hasn't taken yet are drawn as coupons.</summary>
/// <remarks>When the player has received the awards, the caller calls <see cref="HoldAwards"/>. They fly to the counters when the page closes.</remarks>
public sealed class ArticlesEndScreen : UIScreen, IScreenSetup<ItemStack[]>
{
    const float Width = 1320, Height = 960, Margin = 44, ContentWidth = Width - 2 * Margin;

    // The photo, the headline and the row of coupons are one below the other. Y is the distance from the top of the page to their upper edge.
    const float PhotoY = 134, PhotoHeight = 404, PhotoBottom = PhotoY + PhotoHeight;
    const float HeadlineY = PhotoBottom + 16, HeadlineHeight = 72;
    const float CouponY = HeadlineY + HeadlineHeight + 18, CouponHeight = 186, CouponGap = 15.5f;

    /// <summary>The height of the visible area in the photo, in world units.</summary>
    const float SeenHeight = 9;

    /// <summary>The number of coupons that fit into the row without becoming narrower.</summary>
    const int MostInRow = 5;

    static readonly Lkey Header = "Extra! Extra!";
    static readonly Lkey News = "Town Has Best Week Ever";
    static readonly Lkey CutOut = "Cut them out";

    readonly Newspaper _page;
    readonly LandPhoto _photo = new(new(ContentWidth, PhotoHeight), 14);
    readonly Row _awardsRoot = new() { Gap = CouponGap, Align = new(.5f) };

    /// <summary>The awards on the page, which <see cref="HoldAwards"/> keeps out of the counters. Null as soon as the page closes.</summary>
    FakeStack? _fakeStack;

    /// <summary>Whether the player has received the awards. If the request for them has failed, they don't fly to the counters.</summary>
    bool _isGiven;

    public ArticlesEndScreen()
    {
        CollectButton = new BlockButton(Tone.Leaf, radius: 32) { FontSize = 46, Clicked = Close };
        _page = new(Width, Height) { Closing = Close };
        _page.Add(
            _photo.In(Anchor.Top, new(0, PhotoY, 0, 0)),
            new Ribbon("", Tone.Berry, 62, 560).Localized(Header).On(Anchor.Top, y: 66),
            Person("lisa", -2), Person("ted", -1), Person("ray", 0), Person("lily", 1), Person("eric", 2),
            Lettering.Plain("", 60).Localized(News).Centred().Sized(Width - 100, HeadlineHeight).In(Anchor.Top, new(0, HeadlineY, 0, 0)),
            _awardsRoot.Sized(ContentWidth, CouponHeight).In(Anchor.Top, new(0, CouponY, 0, 0)),
            CollectButton.Sized(480, 116).In(Anchor.Bottom, new(0, 0, 0, -26)));
        Children = [_page];
    }

    public BlockButton CollectButton { get; }

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    public Task Setup(ItemStack[] awards)
    {
        ItemStack[] stacks = [.. awards.Group()];
        bool hasAwards = stacks.Length > 0;
        _fakeStack = new(stacks);
        _isGiven = false;
        // Without awards, the page ends below the headline.
        _page.Rect.Size = new(Width, hasAwards ? Height : Height - CouponHeight);
        CollectButton.Localized(hasAwards ? CutOut : GlobalKeys.Ok);
        ShowCoupons(stacks);
        if (GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is { } hall)
            _photo.Take(hall.Object.WorldPosition, SeenHeight);
        return Task.CompletedTask;
    }

    /// <summary>Keeps the awards out of the counters until the page closes. Call this as soon as the player has received them.</summary>
    public void HoldAwards()
    {
        _isGiven = true;
        _fakeStack?.Fly();
    }

    protected internal override Task OnClose()
    {
        // From here on, DropSystem keeps the awards out of the counters while they fly.
        _fakeStack?.Dispose();
        _fakeStack = null;
        if (_isGiven)
            foreach (var coupon in _awardsRoot.Object.AllBelow<Coupon>().ToArray())
                DropSystem.DropFrom(coupon.Rect, [coupon.Stack]);
        return base.OnClose();
    }

    protected override void Arrange() => _page.Object.Scale = new(FitWidth(Width + 80));

    /// <summary>Creates a person who stands in front of the photo, at its lower edge.</summary>
    /// <param name="column">The position, from -2 at the left to 2 at the right. The person in the middle is larger.</param>
    static Image Person(string name, int column)
    {
        var (size, centerHeight) = column == 0 ? (330, 152) : (282, 132);
        return Icons.Image(name, size).On(Anchor.Top, column * 226, PhotoBottom - centerHeight);
    }

    void ShowCoupons(ItemStack[] stacks)
    {
        int places = Math.Max(stacks.Length, MostInRow);
        float width = (ContentWidth - (places - 1) * CouponGap) / places;
        Coupon[] coupons = [.. stacks.Select((stack, index) => new Coupon(stack, width, isWarm: index % 2 == 0))];
        _awardsRoot.Refill(coupons);
        if (coupons is not [var first, ..])
            return;
        var scissors = Icons.Image("scissors", 124).On(Anchor.TopLeft, -14, 52);
        scissors.Object.Angles = new(0, 0, 102);
        first.Add(scissors);
    }

    sealed class Coupon : UIComponent
    {
        public Coupon(ItemStack stack, float width, bool isWarm)
        {
            Stack = stack;
            Rect.Size = new(width, CouponHeight);
            With = [(new PlateShape(isWarm ? Color.Hex(0xFFF1C9) : Color.Hex(0xEAF3CF), 18) { Line = (Palette.Mocha, 5), IsDashed = true }).Drawn()];
            Children =
            [
                Icons.Image(stack.GetIcon(), MathF.Min(150, width - 20)).On(Anchor.Top, y: 78),
                Lettering.Outlined($"{stack.amount:N0}", 40).On(Anchor.Bottom, y: 32)
            ];
        }

        public ItemStack Stack { get; }
    }
}
