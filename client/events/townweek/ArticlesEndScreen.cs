using Corvane.Gui.Shell;
using Corvane.Town;

namespace Corvane.Gui.Events;

/// <summary>The last page of the newspaper, shown after the town week. Awards that the player hasn't taken yet are drawn as coupons.</summary>
public sealed class ArticlesEndScreen : UIScreen, IScreenSetup<ItemStack[]>
{
    const float Width = 1320, Height = 960, Margin = 44, ContentWidth = Width - 2 * Margin, CouponHeight = 186, CouponGap = 15.5f;

    // The edges of the photo, from the top of the page. The people, the headline and the coupons keep their distance to its lower edge.
    const float PhotoTop = 134, PhotoBottom = 538;

    /// <summary>The height of the visible area in the photo, in world units.</summary>
    const float SeenHeight = 9;

    /// <summary>The number of coupons that fit into the row without becoming narrower.</summary>
    const int MostInRow = 5;

    static readonly Lkey Header = "Extra! Extra!";
    static readonly Lkey News = "Town Has Best Week Ever";
    static readonly Lkey CutOut = "Cut them out";

    /// <summary>The people in front of the photo, from left to right. The one in the middle is larger.</summary>
    static readonly string[] People = ["lisa", "ted", "ray", "lily", "eric"];

    readonly Newspaper _page;
    readonly LandPhoto _photo = new(new(ContentWidth, PhotoBottom - PhotoTop), 14);
    readonly Row _awardsRoot = new() { Gap = CouponGap, Align = new(.5f) };

    /// <summary>Can keep the awards out of the counters (<see cref="HoldAwards"/>). Null as soon as the screen closes.</summary>
    FakeStack? _fakeStack;

    /// <summary>Whether the player has received the awards. If the request for them has failed, they don't fly to the counters.</summary>
    bool _isGiven;

    public ArticlesEndScreen()
    {
        CollectButton = new BlockButton(Tone.Leaf, radius: 32) { FontSize = 46, Clicked = Close };
        _page = new(Width, Height) { Closing = Close };
        _page.Add(_photo.In(Anchor.Top, new(0, PhotoTop, 0, 0)), new Ribbon("", Tone.Berry, 62, 560).Localized(Header).On(Anchor.Top, y: 66));
        int middle = People.Length / 2;
        for (int i = 0; i < People.Length; i++)
            _page.Add(Icons.Image(People[i], i == middle ? 330 : 282).On(Anchor.Top, (i - middle) * 226, PhotoBottom - (i == middle ? 152 : 132)));
        _page.Add(
            Lettering.Plain("", 60).Localized(News).Centred().Sized(Width - 100, 72).On(Anchor.Top, y: PhotoBottom + 52),
            _awardsRoot.Sized(ContentWidth, CouponHeight).In(Anchor.Top, new(0, PhotoBottom + 106, 0, 0)),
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

    /// <summary>Leaves the awards out of the counters until the screen closes and they fly there. Called as soon as the player has received them.</summary>
    public void HoldAwards()
    {
        _isGiven = true;
        _fakeStack?.Fly();
    }

    protected internal override Task OnClose()
    {
        _fakeStack?.Dispose();
        _fakeStack = null;
        if (_isGiven)
            foreach (var coupon in _awardsRoot.Object.AllBelow<Coupon>().ToArray())
                DropSystem.DropFrom(coupon.Rect, [coupon.Stack]);
        return base.OnClose();
    }

    protected override void Arrange() => _page.Object.Scale = new(FitWidth(Width + 80));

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
