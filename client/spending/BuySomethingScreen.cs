using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Offers something that the player can buy only once, such as a piece of land, with its price and requirements.</summary>
/// <remarks>The result is true if the player wants to buy it and has everything that it costs.</remarks>
public sealed class BuySomethingScreen : PurseScreen, IScreenSetup<BuySomethingData>
{
    const float Width = 1020, PreviewTop = 70, PreviewHeight = 380;

    /// <summary>The size of the tiles for requirements and cost, in UI units. Three of them fit beside the button.</summary>
    const float TileSize = 110;

    readonly Popup _popup = new("", Width, 740) { Rect = { Position = new(0, -30) } };
    readonly Panel _preview = new();
    readonly TimeLabel _unlockTime = new("", Palette.Cocoa, 30);
    readonly Pill _timeBlock;
    readonly SimpleList _costList = new() { prefab = () => new NeedItemStackFull(TileSize), With = [new Row { Gap = 18, Align = new(0, .5f) }] };
    readonly SimpleList _requirementList = new() { prefab = () => new NeedRequirement(TileSize), With = [new Row { Gap = 18, Align = new(0, .5f) }] };
    BuySomethingData _data = null!;

    public BuySomethingScreen() : base(new(-122, -32))
    {
        _popup.Closing = Close;
        BuyButton.Clicked = () => Buy().Forget();
        _timeBlock = new(52, _unlockTime);
        _popup.Content.Add(
            _preview.Sized(900, PreviewHeight).In(Anchor.Top, PreviewTop),
            _timeBlock,
            new Column { Gap = 50, Children = [_requirementList.Sized(380, TileSize), _costList.Sized(380, TileSize)] }.In(Anchor.BottomLeft, new(50, 62)),
            BuyButton.Sized(500, 116));
        Body.Add(_popup);
        SubscribeWhenActive(Refresh).To<Inventory>();
    }

    public BlockButton BuyButton { get; } = new(Tone.Leaf, radius: 30) { FontSize = 46 };

    public override bool Releasable => false;

    public Task Setup(BuySomethingData data)
    {
        _data = data;
        _popup.Board.Localized(data.header);
        BuyButton.Localized(data.buyButtonText);
        // Requirements that the player doesn't meet yet are a second row of tiles. The button is always beside the middle of the tiles.
        bool hasRequirements = data.requirements is not null;
        _popup.Rect.Size = new(Width, hasRequirements ? 850 : 740);
        BuyButton.In(Anchor.BottomRight, new(54, hasRequirements ? 128 : 44));
        ShowPreview();
        Refresh();
        return Task.CompletedTask;
    }

    /// <summary>Shows the caller's picture or a photo of the land, and the waiting time.</summary>
    void ShowPreview()
    {
        _preview.Object.DestroyChildren();
        if (_data.picture != null)
            _preview.Add(_data.picture());
        if (_data.place is { } area)
        {
            var photo = new LandPhoto(_preview.Rect.Size, 30);
            photo.Take(area.Center, area.Height);
            _preview.Add(photo);
        }
        _timeBlock.Object.Active = !_data.duration.IsZero;
        _unlockTime.Localized(new LDuration(_data.duration, Duration.Countdown));
        // The time is in a corner of the photo. A picture may show other durations, so the time is then below it, above the button.
        _timeBlock.In(Anchor.TopRight, _data.picture == null ? new(78, 96) : new(54, PreviewTop + PreviewHeight + 20));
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
            // The player can't buy it yet, so another screen explains what to do first.
            Close();
            if (PopulationLimitScreen.CanShow(missing))
                ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
        }
        else if (await UserGlobal.EnsureEnough(_data.cost, _data.location))
            CloseWithResult(true);
    }
}
