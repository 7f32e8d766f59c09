using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>A place at the pier, with a plane that is ready, flying or has landed, or with one that the player can buy.</summary>
public sealed class HydroplanePierView : UIComponent, IDataView<HydroplanePierView.Data>
{
    /// <summary>The height of the water's edge above the bottom of the screen, in UI units.</summary>
    const float Shore = 232;

    /// <summary>How long the islands are highlighted after a click on a plane that is ready to fly, in seconds.</summary>
    const float IslandTipDuration = 5.2f;

    static readonly Lkey ReadyToFly = "Ready to fly";
    static readonly Lkey ChooseIsland = "Choose an island";
    static readonly Lkey Unload = "Unload";

    readonly HydroplanScreen _screen;
    readonly UIPrefabView _plane = new() { IsOnWater = true }, _buoy = new() { IsOnWater = true };
    readonly Row _sign = new()
    {
        Gap = 14,
        Align = new(.5f),
        Padding = new(22, 0, 22, 8),
        FitsWidth = true,
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }],
        Rect = { MinWidth = 340 }
    };

    readonly Button _tap = new();
    readonly PlaneRoute _route;

    /// <summary>The remaining time of the flight, and the button that ends it. Null unless the sign shows them.</summary>
    (Bar Time, BlockButton SpeedUp)? _voyage;

    /// <summary>What the sign shows about the player's plane. Null for other places, whose signs are replaced at each update.</summary>
    Look? _shown;

    public HydroplanePierView(HydroplanScreen screen)
    {
        _screen = screen;
        _buoy.Set(new AssetReferenceGameObject { guid = "buoy" });
        _buoy.Bob();
        _plane.Bob();
        var tapArea = new Panel { With = [new TouchArea(), _tap] };
        this.Add(
            _buoy.Sized(76, 110).In(Anchor.Bottom, new(0, 0, 0, Shore + 16)),
            _plane.Sized(290, 216).In(Anchor.Bottom, new(0, 0, 0, Shore)),
            tapArea.Sized(330, 220).In(Anchor.Bottom, new(0, 0, 0, Shore)),
            _sign.Sized(370, 112).In(Anchor.Bottom, new(0, 0, 0, 28)));
        _route = new(screen);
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
    /// <param name="cost">The price and the requirements of a plane that can be bought, otherwise null.</param>
    public readonly record struct Data(PlaneState planeState, Hydroplanes.Plane? plane, int planeId, HydroplaneData.PlaneCost? cost = null);

    public Data data { get; private set; }

    /// <summary>The button that buys the plane, ends its flight or unloads it. Null if the player can't do any of this.</summary>
    public BlockButton? ActionButton { get; private set; }

    /// <summary>The sign below the plane, with its state or with the requirement for buying it.</summary>
    public SceneObject Sign => _sign;

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    string ModelName => $"hydroplane{data.planeId % 3 + 1}";

    /// <summary>The unmet requirement for buying the next plane, or null.</summary>
    Requirement? Missing => !Module.CanBuy ? Requirement.Level(Module.GetNextRequiredLevel(), CompareType.GreaterOrEqual) : data.cost?.GetRequirement();

    public void SetData(Data data)
    {
        this.data = data;
        string name = ModelName;
        _plane.Set(() => Build(name, 70));
        UpdateView();
    }

    public void Arrange(float middle, float width)
    {
        Rect.Anchor = Anchor.BottomLeft with { Pivot = new(.5f, 0) };
        Rect.Position = new(middle, 0);
        Rect.Size = new(width, 520);
        _sign.Object.Scale = new(MathF.Min(1, (width - 12) / 380));
        ShowFlight();
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(VornSchedule.EachSecond(Tick));
        OwnWhileEnabled(Inventory.Follow(ShowPrice));
        UpdateView();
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

    /// <summary>Updates the plane and its sign. An owned plane's sign is replaced only after a change, because the player may be pressing its button.</summary>
    void UpdateView()
    {
        Look? look = data.plane is not { } own ? null : new(
            own.finishTime,
            own.IsFlying,
            own.IsFinishFly ? own.award!.Count(slot => !slot.done) : 0,
            own.IsFinishFly && ChestScreenHydro.IsNewAward(data.planeId));
        if (look != null && look == _shown)
            return;
        _shown = look;
        _sign.Object.DestroyChildren();
        _voyage = null;
        ActionButton = null;
        _tap.Clicked = null;
        bool isEmpty = data.planeState == PlaneState.OnlyPlate, isFlying = data.plane is { IsFlying: true };
        bool isPlaneHere = !isEmpty && !isFlying;
        _plane.Object.Active = isPlaneHere;
        _buoy.Object.Active = !isPlaneHere;
        _plane.Object.Scale = new(data.planeState == PlaneState.Sale ? .78f : 1);
        _sign.Object.Active = !isEmpty;
        _route.IsShown = isFlying;
        if (data.planeState == PlaneState.Sale)
            ShowSale();
        else if (isFlying)
            ShowVoyage();
        else if (data.plane is { IsFinishFly: true } landed)
            ShowCargo(landed);
        else if (data.plane != null)
            ShowReady();
    }

    /// <summary>Updates the sign of the next plane, which shows whether the player can afford it.</summary>
    void ShowPrice()
    {
        if (data.planeState == PlaneState.Sale)
            UpdateView();
    }

    void ShowReady()
    {
        _sign.Add(Badge.Check(24), Lettering.Plain("", 32).Localized(ReadyToFly));
        _tap.Clicked = TapReadyPlane;
    }

    void ShowSale()
    {
        _tap.Clicked = TapLockedPlane;
        if (Missing?.First() is { } missing)
        {
            _sign.Add(Icons.Inline("lock", 76), missing.type == Requirement.Type.Level
                ? Lettering.Plain("", 32, Palette.Mocha).Localized(GlobalKeys.LevelNumber[missing.value])
                : new Amount("population", $"{missing.value:N0}", 36, Palette.Mocha));
            return;
        }
        ActionButton = new BlockButton(Tone.Leaf)
        {
            FontSize = 34,
            Clicked = () => OnBuyPlane().Forget()
        }.Localized(GlobalKeys.Buy).Sized(310, 80);
        ActionButton.ShowCost(data.cost!.Value.cost);
        _sign.Add(ActionButton);
    }

    void ShowVoyage()
    {
        var time = new Bar(Tone.Sky).Sized(160, 42);
        var speedUp = new BlockButton(Tone.Plum, radius: 20)
        {
            Glyph = "speedUp",
            Icon = "cash",
            FontSize = 30,
            Clicked = () => OnSpeedUp().Forget()
        }.Sized(160, 72);
        _voyage = (time, speedUp);
        ActionButton = speedUp;
        _sign.Add(time, speedUp);
        Tick();
    }

    /// <summary>Shows a plane that has landed: the name of its island, or the remaining items if the player has already opened the chest.</summary>
    void ShowCargo(Hydroplanes.Plane plane)
    {
        if (ChestScreenHydro.IsNewAward(data.planeId))
        {
            var from = Lettering.Plain("", 28).Localized(plane.island!.caption);
            from.Wraps = true;
            from.MinFontSize = 22;
            from.LineSpacing = 1.1f;
            _sign.Add(from.Sized(146, 84));
        }
        else
            foreach (var slot in plane.award!)
                if (!slot.done)
                    _sign.Add(Icons.Inline(slot.award.GetIcon(), 68));
        ActionButton = new BlockButton(Tone.Leaf, radius: 20) { FontSize = 30, Clicked = GetAward }.Localized(Unload).Sized(204, 72);
        _sign.Add(ActionButton);
        _tap.Clicked = GetAward;
    }

    void Tick()
    {
        if (_voyage is not { } voyage)
            return;
        if (data.plane is not { IsFlying: true } plane)
        {
            UpdateView();
            return;
        }
        voyage.Time.Text = plane.finishTime.TimeLeft.GetFormatter().Countdown;
        voyage.SpeedUp.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(plane.finishTime, SpeedupType.Hydroplane));
        ShowFlight();
    }

    /// <summary>Shows the progress of a flight on the sign and on the way to the island.</summary>
    void ShowFlight()
    {
        if (data.plane is not { IsFlying: true, island: { } island } plane || _screen.Islands.FirstOrDefault(view => view.Island == island) is not { } target)
            return;
        float done = 1 - plane.finishTime.TimeLeft.value / (float)Math.Max(1, island.deliveryTime.value);
        _voyage?.Time.Value = done;
        // The buoy keeps the plane's place while the plane is far enough from the pier.
        _buoy.Object.Active = done is > .15f and < .85f;

        // The route begins high enough above this plane's berth to pass over the other planes, and ends at the lower edge of the island.
        var from = new Vector2(Rect.Position.X, Shore + 236);
        var to = new Vector2(target.Rect.Position.X, _screen.Rect.Height + target.Rect.Position.Y - target.Rect.Size.Y + 20);
        _route.Show(ModelName, from, to, done);
    }

    Task OnBuyPlane() => _screen.PayOnce(async () =>
    {
        var cost = Module.GetNextPlaneCost().cost;
        if (!await UserGlobal.SendRequestIfEnough(
            cost, new Hydroplanes.BuyNextPlaneRequest(), LocationType.Hydroplane,
            onRequestReady: () => DropSystem.FlyPayment(cost, _plane.Rect.ScreenAt(.5f, .5f), _screen)))
            return false;
        SoundConfig.C.hydroplaneBuyPlaneEvent.PlayOnceInUI();
        return true;
    });

    Task OnSpeedUp() => _screen.PayOnce(async () =>
    {
        if (data.plane is not { IsFlying: true } plane)
            return false;
        int cash = SharedUtils.GetSpeedupCashCost(plane.finishTime, SpeedupType.Hydroplane);
        return await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupPlaneRequest { planeId = data.planeId, cash = cash }, LocationType.Hydroplane,
            plane.finishTime, speedupType: SpeedupType.Hydroplane);
    });

    void GetAward()
    {
        if (!_screen.Locked)
            ChestScreenHydro.Unload(data.planeId).Forget();
    }

    void TapReadyPlane()
    {
        _screen.OnPlaneTap(IslandTipDuration);
        _screen.Tip.Show(_plane.Rect, ChooseIsland);
    }

    void TapLockedPlane()
    {
        if (Missing is { } missing && PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
    }

    /// <summary>Everything that the sign shows about one of the player's planes. The sign is replaced only if a value changes.</summary>
    /// <param name="FinishTime">The end of the flight. It also distinguishes two flights with the same cargo.</param>
    /// <param name="Cargo">The number of items that aren't unloaded yet.</param>
    /// <param name="IsNew">Whether the plane has landed and the player hasn't opened the chest with its cargo yet.</param>
    readonly record struct Look(Timestamp FinishTime, bool IsFlying, int Cargo, bool IsNew);
}
