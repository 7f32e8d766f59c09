using Corvane.Services;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The screen of the pier, with the player's planes and the islands to which they fly.</summary>
public sealed class HydroplanScreen : GoodsScreen, IScreenSetup
{
    /// <summary>The height of the whole pier, and of its planks alone, in UI units.</summary>
    const float PierHeight = 204, PlanksHeight = 76;

    /// <summary>The left edge of the area for the planes, in UI units. The pilot stands to the left of it.</summary>
    const float PlanesLeft = 400;

    static readonly Lkey Header = "Seaplane Pier";
    static readonly Lkey WhereTo = "Where to, Mayor?";

    readonly TitleBoard _title = new("", 48, 340);
    readonly SimpleList<HydroplanePierView, HydroplanePierView.Data> _planes;
    Tween? _tipTime;

    public HydroplanScreen() : base(isVeiled: false)
    {
        _planes = new(() => new HydroplanePierView(this)) { container = new Panel() };
        Islands = [.. HydroplaneData.Instance.Islands.Select(island => new IslandView(this, island))];
        var help = new RoundButton(Tone.Sky, "help") { Clicked = () => ScreenController.Screen<HydroTipScreen>().Show().Forget() };
        Body.Add(
            new Shade(),
            Routes.In(Anchor.Fill),
            new ShapeImage { Shape = new PierShape(PlanksHeight) }.Sized(height: PierHeight).In(Anchor.FillBottom),
            new Panel { Children = [.. Islands] }.In(Anchor.Fill),
            _planes.container.In(Anchor.Fill),
            CreatePilot().In(Anchor.BottomLeft, new(40, 0, 0, 100)),
            _title.Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            Barn,
            CreateCloseButton(),
            help.In(Anchor.BottomLeft, new(88, 0, 0, 14)),
            Tip);
        SubscribeWhenActive(OnRefresh).To<Hydroplanes>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public IReadOnlyList<IslandView> Islands { get; }

    /// <summary>The places at the pier, including those of planes that the player doesn't have yet.</summary>
    public IEnumerable<HydroplanePierView> Planes => _planes.Elements;

    /// <summary>The parent of the planes' routes, behind the pier and the islands.</summary>
    public Panel Routes { get; } = new();

    /// <summary>The tooltip above a plane that is ready to fly. It tells the player to choose an island.</summary>
    public MessageTooltip Tip { get; } = new();

    /// <summary>The pier in the city, or null if the city isn't loaded.</summary>
    static HydroplanEntityBehaviour? Pier => GameScenePlayerCity.Get()?.GetSlot<HydroplanEntityBehaviour>();

    public Task Setup()
    {
        Pier?.slotData.sounds?.dialogEvent?.PlayOnceInDefault();
        OnRefresh();
        return Task.CompletedTask;
    }

    /// <summary>Shows the current state of all planes. Called when the screen opens and when the planes have changed.</summary>
    public void OnRefresh()
    {
        _planes.SetData(GetPlaces());
        Arrange();
    }

    /// <summary>Highlights the islands to which planes can fly, and shows a tip. Called when the player clicks a plane that is ready.</summary>
    /// <param name="plane">The plane, above which the tip appears.</param>
    /// <param name="tipDuration">How long the islands are highlighted and the tip is visible, in seconds.</param>
    public void OnPlaneTap(UIRect plane, LString tip, float tipDuration)
    {
        foreach (var island in Islands)
            island.Highlight(tipDuration);
        _tipTime?.Kill();
        _tipTime = new Sequence(this).Delay(tipDuration).Call(Tip.Close).InRealTime();
        Tip.Show(plane, tip);
    }

    /// <summary>Ends what <see cref="OnPlaneTap"/> has started. Called when the player has chosen an island.</summary>
    public void OnIslandSelect()
    {
        foreach (var island in Islands)
            island.Unhighlight();
        _tipTime?.Kill();
        Tip.Close();
    }

    /// <summary>Takes the picture for the background. It shows a wide part of the river near the pier.</summary>
    protected internal override RenderTarget CaptureWorld() =>
        Pier is { } pier ? RiverPhoto.Take(pier.position + new Vector2(-14.4f, 6.7f), size: 2.9f) : base.CaptureWorld();

    protected override void OnOpening() => AnalyticsEvent.Create(DetailType.ViewHydroMain, LocationType.Main).ClientTrack();

    protected override void Arrange()
    {
        // In narrow windows, there is less space for the title beside the counters.
        _title.Object.Scale = new(ScreenWidth < 1640 ? .8f : 1);
        float islandWidth = ScreenWidth / Islands.Count;
        foreach (var (index, island) in Islands.Index())
            // The outer islands are lower, as if they were nearer to the pier.
            island.Arrange((index + .5f) * islandWidth, islandWidth, lower: index == 0 || index == Islands.Count - 1 ? 50 : 0);
        float planeWidth = (ScreenWidth - PlanesLeft) / Math.Max(1, _planes.itemsCount);
        foreach (var (index, plane) in Planes.Index())
            plane.Arrange(PlanesLeft + (index + .5f) * planeWidth, planeWidth);
    }

    static Row CreatePilot()
    {
        var question = Lettering.Sentence("", 28).Localized(WhereTo);
        var pilot = new Portrait(App.Assets.Get<Sprite>("ivy"), Color.Hex(0xF6D08A), 84);
        return new() { Gap = 24, Align = new(0, .5f), Children = [pilot, Bubble.Speech(question, width: 170)] };
    }

    /// <summary>Returns the places at the pier: the player's planes, the one for sale, and empty places for all others.</summary>
    static List<HydroplanePierView.Data> GetPlaces()
    {
        var module = Hydroplanes.InstanceReadonly;
        List<HydroplanePierView.Data> places =
            [.. (module.planes ?? []).Select((plane, index) => new HydroplanePierView.Data(HydroplanePierView.PlaneState.Ready, plane, index))];
        if (module.CanHaveMore)
            places.Add(new(HydroplanePierView.PlaneState.Sale, null, places.Count, module.GetNextPlaneCost()));
        while (places.Count < module.MaxPlanes)
            places.Add(new(HydroplanePierView.PlaneState.OnlyPlate, null, places.Count));
        return places;
    }
}
