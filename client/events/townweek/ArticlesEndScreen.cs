using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Town;

namespace Corvane.Gui.Events;

/// <summary>The last page of the newspaper, shown after the town week. Awards that the player hasn't taken yet are drawn as coupons.</summary>
public sealed class ArticlesEndScreen : UIScreen, IScreenSetup<ItemStack[]>
{
    const float Width = 1320, Height = 960, PhotoHeight = 404, CouponHeight = 186, Gap = 15.5f;

    /// <summary>The number of coupons that fit into the row without becoming narrower.</summary>
    const int MostInRow = 5;

    /// <summary>The height of the visible area in the photo, in world units.</summary>
    const float SeenHeight = 9;

    static readonly Lkey Header = "Extra! Extra!";
    static readonly Lkey News = "Town Has Best Week Ever";
    static readonly Lkey CutOut = "Cut them out";

    static readonly string[] People = ["lisa", "ted", "ray", "lily", "eric"];

    readonly Newspaper _page;
    readonly LandPhoto _photo = new(new(Width - 88, PhotoHeight), 14);
    readonly Panel _awardsRoot = new();
    readonly Image _scissors = Icons.Image("scissors", 124);
    FakeStack? _fakeStack;

    /// <summary>Whether the player has received the awards. They fly to the counters when the screen closes, but only if this is true.</summary>
    bool _isGiven;

    public ArticlesEndScreen()
    {
        _page = new(Width, Height) { Closing = Close };
        _page.Add(_photo.At(44, 134), new Ribbon("", Tone.Berry, 62, 560).Localized(Header).Around(Width / 2, 66));
        for (int i = 0; i < People.Length; i++)
            _page.Add(Icons.Image(People[i], i == 2 ? 330 : 282).Around(Width / 2 + (i - 2) * 226, i == 2 ? 386 : 406));
        _scissors.Object.Angles = new(0, 0, 102);
        CollectButton = new BlockButton(Tone.Leaf, radius: 32)
        {
            FontSize = 46,
            Clicked = Close,
            Rect = { Anchor = Anchor.Bottom, Position = new(0, -26), Size = new(480, 116) }
        };
        _page.Add(
            Lettering.Plain("", 60).Localized(News).Centred().Around(Width / 2, 590, Width - 100, 72),
            _awardsRoot.At(44, 644, Width - 88, CouponHeight),
            _scissors,
            CollectButton);
        Children = [_page];
    }

    public BlockButton CollectButton { get; }

    public Task Setup(ItemStack[] awards)
    {
        ItemStack[] stacks = [.. awards.Group()];
        (_fakeStack, _isGiven) = (new(stacks), false);
        _awardsRoot.Object.DestroyChildren();
        // Without awards, the page ends below the headline.
        _page.Rect.Size = new(Width, stacks.Length > 0 ? Height : Height - CouponHeight);
        _scissors.Object.Active = stacks.Length > 0;
        CollectButton.Localized(stacks.Length > 0 ? CutOut : GlobalKeys.Ok);
        int count = Math.Max(stacks.Length, MostInRow);
        float width = (Width - 88 + Gap) / count - Gap, left = (Width - 88 - stacks.Length * (width + Gap) + Gap) / 2;
        for (int i = 0; i < stacks.Length; i++)
            _awardsRoot.Add(new Coupon(stacks[i], width, i % 2 == 0).At(left + i * (width + Gap), 0));
        _scissors.Around(30 + left, 696);
        if (GameScenePlayerCity.Get()?.GetSlot<CityHallEntityBehaviour>() is { } hall)
            _photo.Take(hall.Object.WorldPosition, SeenHeight);
        return Task.CompletedTask;
    }

    /// <summary>Leaves the received awards out of the counters until the screen closes and the awards fly there.</summary>
    public void HoldAwards()
    {
        _isGiven = true;
        _fakeStack?.Fly();
    }

    protected internal override Task OnClose()
    {
        _fakeStack?.Dispose();
        _fakeStack = null;
        foreach (var coupon in _isGiven ? _awardsRoot.Object.AllBelow<Coupon>().ToArray() : [])
            DropSystem.DropFrom(coupon.Rect, [coupon.Stack]);
        return base.OnClose();
    }

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    protected override void Arrange() => _page.Object.Scale = new(FitWidth(Width + 80));

    sealed class Coupon : UIComponent
    {
        public Coupon(ItemStack stack, float width, bool isWarm)
        {
            Stack = stack;
            Rect.Size = new(width, CouponHeight);
            With =
            [
                new ShapeImage
                {
                    Shape = new PlateShape(isWarm ? Color.Hex(0xFFF1C9) : Color.Hex(0xEAF3CF), 18) { Line = (Palette.Mocha, 5), IsDashed = true },
                    TakesPointers = false
                }
            ];
            this.Add(
                Icons.Image(stack.GetIcon(), MathF.Min(150, width - 20)).Around(width / 2, 78),
                Lettering.Outlined($"{stack.amount:N0}", 40).Around(width / 2, 154));
        }

        public ItemStack Stack { get; }
    }
}
