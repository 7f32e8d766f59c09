using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Gui.World;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>An area of the farm that the player hasn't opened: darker ground, things that grow and lie there, and a fence to the open land.</summary>
public sealed class ExpansionBehaviour : EntityBehaviour, ISpeedable
{
    static readonly Shader Shade = new("Expansion", """
        #pragma blend multiply
        #pragma depth read

        vec4 Paint(Point p)
        {
            return p.color;
        }
        """);

    static readonly Lkey NewLand = "New land";
    static readonly Lkey TooFar = "First open the land before it";

    static readonly Color Untouched = new(.84f, .86f, .8f);

    readonly ExpansionId _id;

    /// <summary>Undoes what follows the land while it is closed.</summary>
    readonly List<Action> _closed = [];

    ExpansionFenceController? _fences;
    readonly EntitySign _sign;

    public ExpansionBehaviour(ExpansionId id)
    {
        (_id, _sign) = (id, new(this));
        Object.Position = FieldSpace.ToWorld(new(Data.rect.x + Data.rect.width / 2f, Data.rect.y + Data.rect.height / 2f));
    }

    static HomeSceneData Farm => GlobalConfigs.Instance.homeScene;
    static Expansions State => Expansions.InstanceReadonly;

    ExpansionData Data => Farm.expansions[(int)_id];

    public bool Unlocked => State.GetState(_id) == Expansions.UnlockState.Unlocked;

    public override int tapPriority => Unlocked ? IDefaultTapHandler.Untappable : base.tapPriority;

    public bool Contains(Vector2 field) => Data.rect.ToFloatRect().Contains(field);

    public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(State.GetUnlockTimer(_id));

    public async Task<bool> DoSpeedup()
    {
        using var busy = Lock();
        return await UserGlobal.SendRequestIfEnough(GetSpeedupCost(), new Expansions.SpeedupUnlockExpansion { id = _id }, LocationType.Farm, State.GetUnlockTimer(_id));
    }

    /// <summary>Closed land lies in the shade, overgrown.</summary>
    protected override Task OnSpawn()
    {
        MarkCells(HomeSceneGrid.Flags.CanPlaceFarms);
        if (Unlocked)
        {
            MarkCells(HomeSceneGrid.Flags.ExpansionUnlocked);
            return Task.CompletedTask;
        }
        AddShade();
        _fences = Object.AddChild(new ExpansionFenceController(new(Data.rect.width, Data.rect.height)));
        _fences.Object.WorldPosition = FieldSpace.ToWorld(new(Data.rect.x, Data.rect.y));
        _closed.Add(Expansions.Follow(UpdateState));
        _closed.Add(VornSchedule.EachSecond(UpdateSign));
        return Task.CompletedTask;
    }

    protected override void OnDespawn() => Open();

    protected override Task OnTap()
    {
        if (State.GetState(_id) == Expansions.UnlockState.InProgress)
            return TapClearing();
        if (!OpenNeighbours.Any())
            SimpleBubble.Refuse(this, TooFar);
        else if (State.GetRequirements(_id) is { } price)
            ShowPrice(price);
        return Task.CompletedTask;
    }

    async Task TapClearing()
    {
        if (State.GetUnlockTimer(_id).Passed)
        {
            await new Expansions.EndUnlockExpansion { id = _id };
            SoundConfig.C.finishConstructEvent.PlayOnceInDefault();
            return;
        }
        var whole = State.GetRequirements(_id)!.time;
        SpeedupTooltip.Show(this, .5f, "hammer", NewLand,
            () => State.GetState(_id) == Expansions.UnlockState.InProgress ? (State.GetUnlockTimer(_id), whole) : null, this);
    }

    void ShowPrice(FarmExpansionRequirements price)
    {
        if (price.prerequisites.GetRequirement() is { } missing)
            SimpleBubble.Refuse(this, missing);
        else
            ScreenController.Screen<BuildScreen>().Show(new BuildScreen.Data(NewLand, "toolBox", [("time", (LString)price.time.GetFormatter().Countdown)], price.cost,
                async () => await new Expansions.BeginUnlockExpansion { id = _id })).Forget();
    }

    void UpdateState()
    {
        if (Unlocked)
        {
            MarkCells(HomeSceneGrid.Flags.ExpansionUnlocked);
            Open();
            return;
        }
        UpdateSign();
        foreach (var side in Enum.GetValues<ExpansionFenceController.FencePosition>())
            _fences!.SetFenceVisible(side, false);
        foreach (int neighbour in Data.neighbours)
            _fences!.SetFenceVisible(SideOf(Farm.expansions[neighbour].rect), State.GetState((ExpansionId)neighbour) == Expansions.UnlockState.Unlocked);
    }

    /// <summary>Nothing of the closed land is left.</summary>
    void Open()
    {
        foreach (var undo in _closed)
            undo();
        _closed.Clear();
        _sign.Show(null);
        Object.DestroyChildren();
    }

    void MarkCells(HomeSceneGrid.Flags flags)
    {
        if (HomeSceneGrid.Get(Scene) is { } grid)
            foreach (var cell in Data.rect.Cells)
                grid[cell].flags |= flags;
    }

    /// <summary>The land is cleared and only waits for a tap.</summary>
    void UpdateSign()
    {
        if (State.GetState(_id) == Expansions.UnlockState.InProgress && State.GetUnlockTimer(_id).Passed)
            _sign.Show("hammer", .5f);
    }

    IEnumerable<int> OpenNeighbours => Data.neighbours.Where(neighbour => State.GetState((ExpansionId)neighbour) == Expansions.UnlockState.Unlocked);

    ExpansionFenceController.FencePosition SideOf(RectInt other) =>
        other.x >= Data.rect.xMax ? ExpansionFenceController.FencePosition.RIGHT
        : other.xMax <= Data.rect.x ? ExpansionFenceController.FencePosition.LEFT
        : other.y > Data.rect.y ? ExpansionFenceController.FencePosition.BOTTOM : ExpansionFenceController.FencePosition.TOP;

    void AddShade()
    {
        var rect = Data.rect;
        var mesh = Own(new Mesh("Expansion"));
        mesh.SetPositions([Ground(rect.x, rect.y), Ground(rect.x + rect.width, rect.y), Ground(rect.x + rect.width, rect.y + rect.height), Ground(rect.x, rect.y + rect.height)]);
        mesh.SetColors([Untouched, Untouched, Untouched, Untouched]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.ComputeNormals();
        Object.AddChild(new MeshRenderer { Mesh = mesh, Material = Own(new Material(Shade)), CastsShadow = false });
    }

    /// <summary>A little above, so that it isn't lost in the grass.</summary>
    Vector3 Ground(float x, float y) => FieldSpace.ToWorld(new(x, y)) + new Vector3(0, .015f, 0) - Object.Position;
}
