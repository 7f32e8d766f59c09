using Corvane.Gui.Shell;
using Corvane.Town;

namespace Corvane.Gui.Events;

/// <summary>The last page of the newspaper, shown after the town week. Awards that the player hasn't taken yet are drawn as coupons.</summary>
public sealed class ArticlesEndScreen : UIScreen, IScreenSetup<ItemStack[]>
{
    const float Width = 1320, Height = 960, Margin = 44, ContentWidth = Width - 2 * Margin;

    // The photo, the headline and the row of coupons are one below the other. Y is the distance from the top of the page to their upper edge.
    const float PhotoY = 134, PhotoHeight = 404;
    const float HeadlineY = PhotoY + PhotoHeight + 16, HeadlineHeight = 72;
    const float CouponY = HeadlineY + HeadlineHeight + 18, CouponHeight = 186, CouponGap = 15.5f;

    static readonly Lkey Header = "Extra! Extra!";
    static readonly Lkey News = "Town Has Best Week Ever";
    static readonly Lkey CutOut = "Cut them out";

    readonly Newspaper _page;
    readonly LandPhoto _photo = new(new(ContentWidth, PhotoHeight), 14);
    readonly Row _awardsRoot = new() { Gap = CouponGap, Align = new(.5f) };

    /// <summary>One coupon for each kind of award.</summary>
    Coupon[] _coupons = [];

    /// <summary>The awards that the player has received, but that the counters leave out until the page closes. Null before <see cref="HoldAwards"/>.</summary>
    FakeStack? _heldAwards;

    public ArticlesEndScreen()
    {
        CollectButton = new BlockButton(Tone.Leaf, radius: 32) { FontSize = 46, Clicked = Close };
        _page = new(Width, Height) { Closing = Close };
        _page.Add(
            CreatePicture().In(Anchor.Top, new(0, PhotoY, 0, 0)),
            new Ribbon("", Tone.Berry, 62, 560).Localized(Header).On(Anchor.Top, y: 66),
            Lettering.Plain("", 60).Localized(News).Centred().Sized(Width - 100, HeadlineHeight).In(Anchor.Top, new(0, HeadlineY, 0, 0)),
            _awardsRoot.Sized(ContentWidth, CouponHeight).In(Anchor.Top, new(0, CouponY, 0, 0)),
            CollectButton.Sized(480, 116).In(Anchor.Bottom, new(0, 0, 0, -26)));
        Children = [_page];
    }

    public BlockButton CollectButton { get; }

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    public Task Setup(ItemStack[] awards)
    {
        ShowCoupons([.. awards.Group()]);
        bool hasAwards = _coupons.Length > 0;
        // Without awards, the page ends below the headline.
        _page.Rect.Size = new(Width, hasAwards ? Height : Height - CouponHeight);
        CollectButton.Localized(hasAwards ? CutOut : GlobalKeys.Ok);
        if (GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is { } hall)
            _photo.Take(hall.Object.WorldPosition, height: 9);
        return Task.CompletedTask;
    }

    /// <summary>Makes the awards fly to the counters when the page closes. Call this as soon as the player has received them.</summary>
    public void HoldAwards()
    {
        // The page may have closed in the meantime. The counters then show the awards immediately.
        if (ScreenController.Instance.HasInStack(this))
            _heldAwards = new FakeStack([.. _coupons.Select(coupon => coupon.Stack)]).Fly();
    }

    protected internal override Task OnClose()
    {
        if (Utils.Take(ref _heldAwards) is { } awards)
        {
            // DropSystem now keeps the awards out of the counters while they fly.
            awards.Dispose();
            foreach (var coupon in _coupons)
                DropSystem.DropFrom(coupon.Rect, [coupon.Stack]);
        }
        return base.OnClose();
    }

    /// <summary>Creates the picture on the page: a photo of the town hall, with five people in front of it.</summary>
    Panel CreatePicture()
    {
        const float distance = 226;
        string[] people = ["lisa", "ted", "ray", "lily", "eric"];
        int middle = people.Length / 2;
        var picture = new Panel { Children = [_photo] }.Sized(ContentWidth, PhotoHeight);
        for (int i = 0; i < people.Length; i++)
        {
            // The person in the middle is larger. The heights are those of the pictures' centres above the lower edge of the photo.
            var (size, height) = i == middle ? (330, 152) : (282, 132);
            picture.Add(Icons.Image(people[i], size).On(Anchor.Bottom, (i - middle) * distance, height));
        }
        return picture;
    }

    void ShowCoupons(ItemStack[] stacks)
    {
        // Up to five coupons have their full width. More of them are narrower, so that all fit into the row.
        int places = Math.Max(stacks.Length, 5);
        float width = (ContentWidth - (places - 1) * CouponGap) / places;
        _coupons = [.. stacks.Select((stack, index) => new Coupon(stack, width, isWarm: index % 2 == 0))];
        _awardsRoot.Refill(_coupons);
        if (_coupons is not [var first, ..])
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
