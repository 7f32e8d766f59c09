using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Spending;

/// <summary>Offers something that the player can buy only once, such as a piece of land, with its price and requirements.</summary>
/// <remarks>The result is true if the player wants to buy it and has everything that it costs. The caller then has to send the purchase.</remarks>
public sealed class BuySomethingScreen : PurseScreen, IScreenSetup<BuySomethingData>
{
    const float Width = 1020, PreviewHeight = 380;

    /// <summary>The size of the tiles for requirements and cost, in UI units. Three of them fit beside the button.</summary>
    const float TileSize = 110;

    readonly Popup _popup = new("", Width, 0) { Rect = { Position = new(0, -30) } };

    /// <summary>The upper part of the popup, and in it a picture of what the screen offers.</summary>
    readonly Panel _preview = new(), _picture = new();

    /// <summary>How long the player must wait after paying, and the plate behind this time.</summary>
    readonly TimeLabel _unlockTime = new("", Palette.Cocoa, 30);
    readonly Pill _timeBlock;
    readonly SimpleList _requirementList = CreateTiles(() => new NeedRequirement(TileSize)), _costList = CreateTiles(() => new NeedItemStackFull(TileSize));
    BuySomethingData _data = null!;

    public BuySomethingScreen()
    {
        _popup.Closing = Close;
        BuyButton.Clicked = () => Buy().Forget();
        _timeBlock = new(52, _unlockTime);
        _preview.Add(_picture.In(Anchor.Fill), _timeBlock);
        _popup.Content.Add(
            _preview.Sized(900, PreviewHeight).In(Anchor.Top, 70),
            new Column { Gap = 50, Children = [_requirementList, _costList] }.In(Anchor.BottomLeft, new(50, 62)),
            BuyButton.Sized(500, 116));
        Body.Add(_popup);
        SubscribeWhenActive(ShowRequirements).To<Inventory>();
        SubscribeWhenActive(ShowCost).To<Inventory>();
    }

    public BlockButton BuyButton { get; } = new(Tone.Leaf, radius: 30) { FontSize = 46 };

    public override bool Releasable => false;

    public Task Setup(BuySomethingData data)
    {
        _data = data;
        _popup.Board.Localized(data.header);
        BuyButton.Localized(data.buyButtonText);
        ShowPreview();
        ShowRequirements();
        ShowCost();
        return Task.CompletedTask;
    }

    static SimpleList CreateTiles(Func<SceneObject> create) =>
        new SimpleList { prefab = create, With = [new Row { Gap = 18, Align = new(0, .5f) }] }.Sized(380, TileSize);

    /// <summary>Shows the caller's picture or a photo of the land, and the waiting time, if there is one.</summary>
    void ShowPreview()
    {
        _picture.Object.DestroyChildren();
        if (_data.picture != null)
            _picture.Add(_data.picture());
        if (_data.place is { } area)
        {
            var photo = new LandPhoto(_preview.Rect.Size, 30);
            photo.Take(area.Center, area.Height);
            _picture.Add(photo);
        }
        _timeBlock.Object.Active = !_data.duration.IsZero;
        _unlockTime.Localized(new LDuration(_data.duration, Duration.Countdown));
        // The time is in a corner of the photo. A picture may show other durations, so the time is then below it.
        _timeBlock.In(Anchor.TopRight, _data.picture == null ? new(32, 26) : new(8, PreviewHeight + 20));
    }

    /// <summary>Shows the unmet requirements, such as level 4 of 22. The player's level can rise meanwhile, because its screen opens above this one.</summary>
    void ShowRequirements()
    {
        _requirementList.SetData(_data.requirements);
        // The requirements need space above the cost. The button is always beside the middle of the tiles.
        bool hasRequirements = _data.requirements is not null;
        _popup.Rect.Size = new(Width, hasRequirements ? 850 : 740);
        BuyButton.In(Anchor.BottomRight, new(54, hasRequirements ? 128 : 44));
    }

    /// <summary>Shows the price in coins or diamonds on the button, and the rest of the cost as tiles.</summary>
    void ShowCost()
    {
        _costList.SetData(BuyButton.ShowCost(_data.cost));
        // As long as requirements are unmet, the button is pale, because it doesn't buy anything.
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
            // Explains how to reach a level, population or prosperity. The tiles say enough about other requirements, such as a district.
            if (PopulationLimitScreen.CanShow(missing))
                ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
            return;
        }
        bool canPay = await UserGlobal.EnsureEnough(_data.cost, _data.location);
        if (canPay)
            CloseWithResult(true);
    }
}
