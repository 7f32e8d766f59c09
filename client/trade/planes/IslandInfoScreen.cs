using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The popup of an island, with the items that a flight can bring, its duration, and the button that sends a plane.</summary>
public sealed class IslandInfoScreen : UIScreen, IScreenSetup<HydroplaneIslandData>
{
    internal static readonly Lkey DurationKey = "Flight";
    static readonly Lkey Fly = "Fly";

    readonly Popup _popup = new("", 940, 770);
    readonly UIPrefabView _image = new() { Rect = { Anchor = Anchor.Top, Position = new(0, -56), Size = new(460, 300) } };
    readonly HydroplaneItemTooltip _itemTooltip = new();
    readonly IslandCargoList _awardsList;
    readonly TimeLabel _flyTimer = new("", Palette.Cocoa, 36);

    /// <summary>The price of a flight, if it consists of several items. A single one is on the button.</summary>
    readonly ItemStackList _flyCost = new() { container = new Panel { With = [new Row { Gap = 14, Align = new(.5f) }] } };

    HydroplaneIslandData _island = null!;

    public IslandInfoScreen()
    {
        _awardsList = new(_itemTooltip) { Rect = { Anchor = Anchor.FillTop, Position = new(0, -364), Size = new(0, 170) } };
        _popup.Closing = Close;
        FlyButton.Clicked = () => StartFly().Forget();
        var time = new Panel
        {
            With = [new Column { Gap = 2, Align = new(.5f) }],
            Rect = { Anchor = Anchor.BottomLeft, Position = new(70, 40), Size = new(300, 96) },
            Children = [Lettering.Plain("", 26, Palette.Mocha).Localized(DurationKey), _flyTimer],
        };
        _flyCost.container.Rect.Anchor = Anchor.BottomLeft;
        _flyCost.container.Rect.Position = new(350, 36);
        _flyCost.container.Rect.Size = new(330, 108);
        _popup.Content.Add(_image, _awardsList, time, _flyCost.container, FlyButton);
        Children = [_popup, _itemTooltip];
    }

    public BlockButton FlyButton { get; } = new BlockButton(Tone.Leaf, radius: 30)
    {
        FontSize = 46,
        IgnoresDoubleClicks = true,
        Rect = { Anchor = Anchor.BottomRight, Position = new(-54, 36) },
    }.Localized(Fly);

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    public Task Setup(HydroplaneIslandData island)
    {
        _island = island;
        _popup.Board.Localized(island.caption);
        _image.Set(new AssetReferenceGameObject { guid = island.name });
        _awardsList.Show(island);
        _flyTimer.Localized(new LDuration(island.deliveryTime, Duration.Countdown));
        ItemStack[] cost = island.flyCost;
        (FlyButton.Icon, FlyButton.Price) = cost is [var price] ? (price.GetIcon(), $"{price.amount:N0}") : (null, "");
        FlyButton.Rect.Size = new(cost.Length > 1 ? 180 : 420, 108);
        _flyCost.SetData(cost.Length > 1 ? cost : []);
        return Task.CompletedTask;
    }

    protected internal override Task OnOpen()
    {
        AnalyticsEvent.ViewHydroIsland(
            _island.deliveryTime,
            _island.flyCost.Where(stack => stack.IsCurrency(CurrencyType.Money)).Sum(stack => stack.amount)).ClientTrack();
        return base.OnOpen();
    }

    async Task StartFly()
    {
        if (Locked)
            return;
        if (Module.GetFreePlaneIndex() is { } planeId)
        {
            using var busy = Lock();
            if (!await UserGlobal.SendRequestIfEnough(
                _island.flyCost, new Hydroplanes.SendPlaneRequest { planeId = planeId, itemId = _island.itemId }, LocationType.Hydroplane))
                return;
            SoundConfig.C.hydroplaneStartFlyEvent.PlayOnceInUI();
            Close();
            return;
        }
        Close();
        int landed = Array.FindIndex(Module.planes ?? [], plane => plane is { IsFinishFly: true });
        if (landed >= 0)
            await ScreenController.Screen<UnloadPlanesScreen>().Show(landed);
        else
            await ScreenController.Screen<FreePlanesScreen>().Show();
    }
}
