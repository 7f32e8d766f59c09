/*
 * Fills a popup with one island's picture, cargo, flight duration and price, and sends a plane
 * there when the button is clicked. Setup stores the island that the later steps read, so it has
 * to run before OnOpening and before a click. A click starts StartFly, which either lets Send
 * request the flight with a free plane, or closes the popup and opens another screen about the
 * busy planes. The popup also closes after a sent flight, but stays open if the request isn't
 * sent.
 */
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The popup of an island, with the items that a flight can bring, its duration, and the button that sends a plane.</summary>
public sealed class IslandInfoScreen : PopupScreen, IScreenSetup<HydroplaneIslandData>
{
    internal static readonly Lkey DurationKey = "Flight";
    static readonly Lkey Fly = "Fly";

    readonly UIPrefabView _image = new();
    readonly HydroplaneItemTooltip _itemTooltip = new();
    readonly IslandCargoList _awardsList;
    readonly TimeLabel _flyTimer = new("", Palette.Cocoa, 36);

    /// <summary>The price of a flight, if it consists of several items. A single one is on the button.</summary>
    readonly ItemStackList _flyCost = new() { container = new Row { Gap = 14, Align = new(.5f) } };

    HydroplaneIslandData _island = null!;

    public IslandInfoScreen() : base(title: null, 940, 770)
    {
        _awardsList = new(_itemTooltip);
        FlyButton.Clicked = () => StartFly().Forget();
        var time = new Column { Gap = 2, Align = new(.5f), Children = [Lettering.Plain("", 26, Palette.Mocha).Localized(DurationKey), _flyTimer] };
        Content.Add(
            _image.Sized(460, 300).In(Anchor.Top, new(0, 56, 0, 0)),
            _awardsList.Sized(height: 170).In(Anchor.FillTop, new(0, 364, 0, 0)),
            time.Sized(300, 96).In(Anchor.BottomLeft, new(70, 0, 0, 40)),
            _flyCost.container.Sized(330, 108).In(Anchor.BottomLeft, new(350, 0, 0, 36)),
            FlyButton.In(Anchor.BottomRight, new(0, 0, 54, 36)));
        Children = [_itemTooltip];
    }

    public BlockButton FlyButton { get; } = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, IgnoresDoubleClicks = true }.Localized(Fly);

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    public Task Setup(HydroplaneIslandData island)
    {
        _island = island;
        Popup.Board.Localized(island.caption);
        // The model of an island has the same name as its record.
        _image.Set(new AssetReferenceGameObject { guid = island.name });
        _awardsList.Show(island);
        _flyTimer.Localized(new LDuration(island.deliveryTime, Duration.Countdown));
        ShowCost(island.flyCost);
        return Task.CompletedTask;
    }

    protected override void OnOpening() =>
        AnalyticsEvent.ViewHydroIsland(_island.deliveryTime, _island.flyCost.Sum(CurrencyType.Money)).ClientTrack();

    void ShowCost(ItemStack[] cost)
    {
        // With two or more stacks the list fills the space from 350 to 680, so the button shrinks
        // to 180. A single stack, or none, leaves the list empty and lets the 420 wide button
        // cover that space. An empty price also clears the icon and text of the previous island.
        bool isBesideButton = cost.Length > 1;
        _flyCost.SetData(isBesideButton ? cost : []);
        FlyButton.Sized(isBesideButton ? 180 : 420, 108);
        (FlyButton.Icon, FlyButton.Price) = cost is [var price] ? (price.GetIcon(), $"{price.amount:N0}") : (null, "");
    }

    async Task StartFly()
    {
        if (Locked)
            return;
        // Index 0 is a valid plane, so only null means that none is free.
        if (Module.GetFreePlaneIndex() is { } planeId)
            await Send(planeId);
        else
            await ShowWhyNoPlaneIsFree();
    }

    async Task Send(int planeId)
    {
        // Held until the method ends, even by an exception, so that StartFly ignores clicks while
        // the request is pending.
        using var busy = Lock();
        bool isSent = await UserGlobal.SendRequestIfEnough(
            _island.flyCost, new Hydroplanes.SendPlaneRequest { planeId = planeId, itemId = _island.itemId }, LocationType.Hydroplane);
        if (!isSent)
            return;
        SoundConfig.C.hydroplaneStartFlyEvent.PlayOnceInUI();
        Close();
    }

    Task ShowWhyNoPlaneIsFree()
    {
        Close();
        // Missing planes count as an empty array, which gives -1 like a search without a match.
        // Index 0 is a landed plane too, hence the comparison with >= 0.
        int landed = Array.FindIndex(Module.planes ?? [], plane => plane is { IsFinishFly: true });
        return landed >= 0 ? ScreenController.Screen<UnloadPlanesScreen>().Show(landed) : ScreenController.Screen<FreePlanesScreen>().Show();
    }
}
