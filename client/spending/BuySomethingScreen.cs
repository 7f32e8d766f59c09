using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Offers something that the player can buy only once, such as a piece of land, with its price and requirements.</summary>
/// <remarks>The result is true if the player wants to buy it and has everything that it costs.</remarks>
public sealed class BuySomethingScreen : PurseScreen, IScreenSetup<BuySomethingData>
{
    const float Width = 1020, Height = 740, ViewHeight = 380;

    /// <summary>The size of the tiles for the cost, in UI units. Three of them fit beside the button.</summary>
    const float TileSize = 110;

    /// <summary>The additional height of the popup if it has a second row of tiles, in UI units.</summary>
    const float MoreHeight = 110;

    readonly Popup _popup = new("", Width, Height) { Rect = { Position = new(0, -30) } };
    readonly LandPhoto _view = new(new(900, ViewHeight), 30) { Rect = { Anchor = Anchor.Top, Position = new(0, -70) } };
    readonly Panel _picture = new() { Rect = { Anchor = Anchor.Top, Position = new(0, -70), Size = new(900, ViewHeight) } };
    readonly TimeLabel _unlockTime = new("", Palette.Cocoa, 30);
    readonly Pill _timeBlock;
    readonly SimpleList _costList = new() { prefab = () => new NeedItemStackFull(TileSize), With = [new Row { Gap = 18, Align = new(0, .5f) }] };
    readonly SimpleList _requirementList = new() { prefab = () => new NeedRequirement(TileSize), With = [new Row { Gap = 18, Align = new(0, .5f) }] };
    BuySomethingData _data = null!;

    public BuySomethingScreen() : base(new(-122, -32))
    {
        _popup.Closing = Close;
        BuyButton.Clicked = () => Buy().Forget();
        _timeBlock = new(52, _unlockTime) { Rect = { Anchor = Anchor.TopRight } };
        _popup.Content.Add(
            _view,
            _picture,
            _timeBlock,
            _costList.Sized(380, TileSize).In(Anchor.BottomLeft, new(50, 0, 0, 62)),
            _requirementList.Sized(380, TileSize).In(Anchor.BottomLeft, new(50, 0, 0, 222)),
            BuyButton);
        Body.Add(_popup);
        SubscribeWhenActive(Refresh).To<Inventory>();
    }

    public BlockButton BuyButton { get; } = new(Tone.Leaf, radius: 30) { FontSize = 46, Rect = { Anchor = Anchor.BottomRight, Size = new(500, 116) } };

    public override bool Releasable => false;

    public Task Setup(BuySomethingData data)
    {
        _data = data;
        _popup.Board.Localized(data.header);
        BuyButton.Localized(data.buyButtonText);
        _view.Object.Active = data.place != null;
        _picture.Object.DestroyChildren();
        if (data.picture != null)
            _picture.Add(data.picture());
        bool hasMore = data.requirements is not null;
        _popup.Rect.Size = new(Width, hasMore ? Height + MoreHeight : Height);
        BuyButton.Rect.Position = new(-54, hasMore ? 128 : 44);
        if (data.place is { } area)
            _view.Take(area.Center, area.Height);
        _timeBlock.Object.Active = !data.duration.IsZero;
        // A picture may show other durations. The time is then above the button, so that it can't be mistaken for one of them.
        _timeBlock.Rect.Position = data.picture == null ? new(-78, -96) : new(-54, -ViewHeight - 90);
        _unlockTime.Localized(new LDuration(data.duration, Duration.Countdown));
        Refresh();
        return Task.CompletedTask;
    }

    void Refresh()
    {
        _costList.SetData(BuyButton.ShowCost(_data.cost));
        _requirementList.SetData(_data.requirements);
        if (_data.requirements is not null)
            BuyButton.Tone = Tone.Milk;
    }

    async Task Buy()
    {
        if (Locked)
            return;
        using var busy = Lock();
        if (_data.requirements is { } missing)
        {
            Close();
            if (PopulationLimitScreen.CanShow(missing))
                ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
        }
        else if (await UserGlobal.EnsureEnough(_data.cost, _data.location))
            CloseWithResult(true);
    }
}
