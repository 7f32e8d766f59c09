using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>A place at the pier, with one of the player's planes or with the next one to buy. The sign below it shows what the player can do.</summary>
public sealed class HydroplanePierView : UIComponent, IDataView<HydroplanePierView.Data>
{
    /// <summary>The height of the water's edge above the bottom of the screen, in UI units.</summary>
    const float Shore = 232;

    const float PlaneHeight = 216, SignGap = 14;

    /// <summary>How long the islands are highlighted after a click on a plane that is ready to fly, in seconds.</summary>
    const float IslandTipDuration = 5.2f;

    /// <summary>The first and the last part of a flight, as a fraction of its time. The plane is then so close to the pier that no buoy is needed.</summary>
    const float NearPier = .15f;

    static readonly Lkey ReadyToFly = "Ready to fly";
    static readonly Lkey ChooseIsland = "Choose an island";
    static readonly Lkey Unload = "Unload";

    readonly HydroplanScreen _screen;
    readonly UIPrefabView _plane = new() { IsOnWater = true };

    /// <summary>The buoy that keeps the place of a plane that is away, or that the player doesn't have yet.</summary>
    readonly UIPrefabView _buoy = new() { IsOnWater = true };
    readonly PlaneRoute _route;
    readonly Button _tap = new();

    /// <summary>The sign below the plane. It consists of the following parts, of which only those for the current state are active.</summary>
    readonly Row _sign = new()
    {
        Gap = SignGap,
        Align = new(.5f),
        Padding = new(22, 0, 22, 8),
        FitsWidth = true,
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }],
        Rect = { MinWidth = 340 }
    };
    readonly Row _info = new() { Gap = SignGap, Align = new(.5f) };
    readonly Bar _speedupTimer = new(Tone.Sky);
    readonly BlockButton _buyButton = new BlockButton(Tone.Leaf) { FontSize = 34 }.Localized(GlobalKeys.Buy);
    readonly BlockButton _speedupButton = new(Tone.Plum, radius: 20) { Glyph = "speedUp", FontSize = 30 };
    readonly BlockButton _getAwardButton = new BlockButton(Tone.Leaf, radius: 20) { FontSize = 30 }.Localized(Unload);

    public HydroplanePierView(HydroplanScreen screen)
    {
        _screen = screen;
        _route = new(screen);
        _buoy.Set(new AssetReferenceGameObject { guid = "buoy" });
        _buoy.Bob();
        _plane.Bob();
        _buyButton.Clicked = () => _screen.PayOnce(OnBuyPlane).Forget();
        _speedupButton.Clicked = () => _screen.PayOnce(OnSpeedUp).Forget();
        _getAwardButton.Clicked = GetAward;
        _sign.Add(_info, _speedupTimer.Sized(160, 42), _buyButton.Sized(310, 80), _speedupButton.Sized(160, 72), _getAwardButton.Sized(204, 72));
        var tapArea = new Panel { With = [new TouchArea(), _tap] };
        this.Add(
            _buoy.Sized(76, 110).In(Anchor.Bottom, new(0, 0, 0, Shore + 16)),
            _plane.Sized(290, PlaneHeight).In(Anchor.Bottom, new(0, 0, 0, Shore)),
            tapArea.Sized(330, 220).In(Anchor.Bottom, new(0, 0, 0, Shore)),
            _sign.Sized(height: 112).In(Anchor.Bottom, new(0, 0, 0, 28)));
    }

    public enum PlaneState
    {
        /// <summary>An empty place at the pier. Its plane can't be bought yet.</summary>
        OnlyPlate = 0,

        /// <summary>The next plane to buy. It may still require a higher level or a larger population.</summary>
        Sale = 1,

        /// <summary>One of the player's planes, whether it is at the pier or not.</summary>
        Ready = 2,
    }

    /// <summary>What a place at the pier shows.</summary>
    /// <param name="plane">The player's plane, or null.</param>
    /// <param name="planeId">The index of the place, and of the player's plane in the profile.</param>
    /// <param name="cost">The price and the required population of the next plane to buy, otherwise null.</param>
    public readonly record struct Data(PlaneState planeState, Hydroplanes.Plane? plane, int planeId, HydroplaneData.PlaneCost? cost = null);

    public Data data { get; private set; }

    /// <summary>The button that buys the plane, ends its flight or unloads it. Null if the player can't do any of this.</summary>
    public BlockButton? ActionButton { get; private set; }

    /// <summary>The sign below the plane, with its state or with the requirement for buying it.</summary>
    public SceneObject Sign => _sign;

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    string ModelName => $"hydroplane{data.planeId % 3 + 1}";

    /// <summary>The fraction of the flight's time that has passed. 0 if the plane isn't flying.</summary>
    float FlightProgress => data.plane is { IsFlying: true, island: { } island } plane
        ? 1 - plane.finishTime.TimeLeft.value / (float)Math.Max(1, island.deliveryTime.value)
        : 0;

    /// <summary>The unmet requirement for buying the next plane, or null.</summary>
    Requirement? Missing => !Module.CanBuy ? Requirement.Level(Module.GetNextRequiredLevel(), CompareType.GreaterOrEqual) : data.cost?.GetRequirement();

    public void SetData(Data data)
    {
        this.data = data;
        string name = ModelName;
        _plane.Set(() => Build(name, 70));
        UpdateView();
    }

    /// <summary>Positions the place.</summary>
    /// <param name="middle">The horizontal centre, in UI units from the left edge of the screen.</param>
    public void Arrange(float middle, float width)
    {
        Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) };
        Rect.Position = new(middle, 0);
        Rect.Size = new(width, 520);
        // Most signs are at most 380 units wide. In a narrower place, they shrink.
        _sign.Object.Scale = new(MathF.Min(1, (width - 12) / 380));
        ShowRoute();
    }

    /// <summary>Builds the model of a plane.</summary>
    /// <param name="angle">The direction in degrees. At 0 the plane faces left, at 90 it faces the viewer.</param>
    internal static async Task<SceneObject> Build(string name, float angle)
    {
        // The angle at which these models face left.
        const float facesLeft = 58;
        var plane = await App.Assets.BuildAsync(name);
        plane.Angles = new(0, facesLeft - angle, 0);
        return new("plane") { Children = [plane] };
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(VornSchedule.EachSecond(UpdateFlight));
        OwnWhileEnabled(Inventory.Follow(UpdatePrice));
        UpdateView();
    }

    /// <summary>Updates a place whose plane is away, and shows when the plane has landed.</summary>
    void UpdateFlight()
    {
        if (ActionButton == _speedupButton)
            UpdateView();
    }

    /// <summary>Updates the sign of the next plane, which shows whether the player can afford it.</summary>
    void UpdatePrice()
    {
        if (data.planeState == PlaneState.Sale)
            UpdateView();
    }

    void UpdateView()
    {
        bool isForSale = data.planeState == PlaneState.Sale, isFlying = data.plane is { IsFlying: true };
        _plane.Object.Active = data.planeState != PlaneState.OnlyPlate && !isFlying;
        _plane.Object.Scale = new(isForSale ? .78f : 1);
        _buoy.Object.Active = data.planeState == PlaneState.OnlyPlate || FlightProgress is > NearPier and < 1 - NearPier;
        _route.IsShown = isFlying;
        if (isForSale)
            ShowSale();
        else if (isFlying)
            ShowFlight(data.plane!.finishTime);
        else if (data.plane is { IsFinishFly: true } landed)
            ShowSign(_getAwardButton, GetAward, [.. CreateCargo(landed)]);
        else if (data.plane != null)
            ShowSign(button: null, TapReadyPlane, Badge.Check(24), Lettering.Plain("", 32).Localized(ReadyToFly));
        else
            ShowSign(button: null, planeClicked: null);
    }

    /// <summary>Shows the price of the next plane, or an unmet requirement for buying it.</summary>
    void ShowSale()
    {
        if (Missing?.First() is not { } missing)
        {
            _buyButton.ShowCost(data.cost!.Value.cost);
            ShowSign(_buyButton, TapLockedPlane);
            return;
        }
        ShowSign(button: null, TapLockedPlane, Icons.Inline("lock", 76), missing.type == Requirement.Type.Level
            ? Lettering.Plain("", 32, Palette.Mocha).Localized(GlobalKeys.LevelNumber[missing.value])
            : new Amount("population", $"{missing.value:N0}", 36, Palette.Mocha));
    }

    /// <summary>Shows the remaining time, the price for ending the flight, and the plane on its route.</summary>
    void ShowFlight(Timestamp finishTime)
    {
        ShowSign(_speedupButton, planeClicked: null);
        _speedupTimer.Value = FlightProgress;
        _speedupTimer.Text = finishTime.TimeLeft.GetFormatter().Countdown;
        _speedupButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(finishTime, SpeedupType.Hydroplane));
        ShowRoute();
    }

    /// <summary>Shows some information and a button on the sign, or hides the sign if there is neither.</summary>
    /// <param name="planeClicked">What a click on the plane does. Null does nothing.</param>
    void ShowSign(BlockButton? button, Action? planeClicked, params UIComponent[] info)
    {
        ActionButton = button;
        foreach (var other in (BlockButton[])[_buyButton, _speedupButton, _getAwardButton])
            other.Object.Active = other == button;
        _speedupTimer.Object.Active = button == _speedupButton;
        _info.Refill(info);
        _info.Object.Active = info.Length > 0;
        _sign.Object.Active = button != null || info.Length > 0;
        _tap.Clicked = planeClicked;
    }

    /// <summary>Creates the name of the plane's island, or icons of the remaining items if the player has already opened the chest with the cargo.</summary>
    IEnumerable<UIComponent> CreateCargo(Hydroplanes.Plane plane)
    {
        if (!ChestScreenHydro.IsNewAward(data.planeId))
            return plane.award!.Where(slot => !slot.done).Select(slot => Icons.Inline(slot.award.GetIcon(), 68));
        return [Lettering.Plain("", 28).Localized(plane.island!.caption).Centred(smallest: 22).Sized(146, 84)];
    }

    /// <summary>Shows a flying plane on its route. The route begins above the planes at the pier.</summary>
    void ShowRoute()
    {
        if (data.plane is { IsFlying: true } plane && _screen.Islands.FirstOrDefault(view => view.Island == plane.island) is { } island)
            _route.Show(ModelName, new(Rect.Position.X, Shore + PlaneHeight + 20), island.Landing, FlightProgress);
    }

    /// <returns>Whether the player has paid. If so, the screen ignores the second click of a double click.</returns>
    async Task<bool> OnBuyPlane()
    {
        var cost = Module.GetNextPlaneCost().cost;
        bool isPaid = await UserGlobal.SendRequestIfEnough(
            cost, new Hydroplanes.BuyNextPlaneRequest(), LocationType.Hydroplane,
            onRequestReady: () => DropSystem.FlyPayment(cost, _plane.Rect.ScreenAt(.5f, .5f), _screen));
        if (isPaid)
            SoundConfig.C.hydroplaneBuyPlaneEvent.PlayOnceInUI();
        return isPaid;
    }

    async Task<bool> OnSpeedUp()
    {
        if (data.plane is not { IsFlying: true } plane)
            return false;
        int cash = SharedUtils.GetSpeedupCashCost(plane.finishTime, SpeedupType.Hydroplane);
        return await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupPlaneRequest { planeId = data.planeId, cash = cash }, LocationType.Hydroplane,
            plane.finishTime, speedupType: SpeedupType.Hydroplane);
    }

    void GetAward()
    {
        if (!_screen.Locked)
            ChestScreenHydro.Unload(data.planeId).Forget();
    }

    void TapReadyPlane() => _screen.OnPlaneTap(_plane.Rect, ChooseIsland, IslandTipDuration);

    void TapLockedPlane()
    {
        if (Missing is { } missing && PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
    }
}
