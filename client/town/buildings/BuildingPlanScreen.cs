using Corvane.Spending;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The base class of panels that offer to build or upgrade a building. They show a preview, and the price or an unmet requirement.</summary>
/// <remarks>
/// When the panel opens, derived classes call <see cref="ShowBuilding"/>, <see cref="ShowPlan"/> and, for buildings with levels, <see cref="ShowLevel"/>,
/// in this order. <see cref="Refresh"/> updates the rest. The result is true if the player has accepted the offer and can pay.
/// </remarks>
public abstract class BuildingPlanScreen : UIScreen<bool>
{
    /// <summary>The size of the building's picture, in UI units. The picture is taller than the blueprint behind it.</summary>
    protected const float PictureSize = 420;

    const float Width = 1716, PlanWidth = 594, NeedsWidth = 504, CardHeight = 328, LongestTitle = 430;

    /// <summary>The lowest height at which the panel doesn't cover the building, as a share of the window's height.</summary>
    const float CoveredHeight = .62f;

    /// <summary>The width at the right edge of the plan that is left for the gains, beside the picture.</summary>
    const float GainsWidth = 208;

    /// <summary>The distances of the first gain from the top of the plan, and of each further one from the previous one.</summary>
    const float GainsTop = 90, GainStep = 92;

    static readonly Lkey Build = "Build";

    readonly BottomPanel _panel = new BottomPanel { With = [new WindowFit(Width + 40)] }.Sized(Width, 420);

    /// <summary>The character who introduces the building, and a speech bubble.</summary>
    readonly Row _owner = new() { Gap = 22, Align = new(0, .5f) };

    /// <summary>The blueprint behind <see cref="_future"/>. Its dimension lines end where the gains begin.</summary>
    readonly Panel _plan = new() { With = [new BlueprintShape { Measured = .62f }.Drawn()] };

    /// <summary>The future building, and what it will give.</summary>
    readonly Panel _future = new();

    Panel? _level;
    EntityPanelTool? _panelTool;

    protected BuildingPlanScreen()
    {
        _panel.Closing = Close;
        // Leaves space for the picture of the building, which is beside the title.
        _panel.Board.LongestText = LongestTitle;
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 40, Clicked = () => OnClickApply().Forget() }.Localized(Build);
        ShowButton = new BlockButton(Tone.Sky) { FontSize = 40, Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        Needs = new NeedsCard(ApplyButton, ShowButton);
        _plan.Add(_future.In(Anchor.Fill));
        _panel.Content.Add(
            _owner.In(Anchor.Fill, new(26, 0, 0, 76)),
            new Row { Gap = 22, Children = [_plan.Sized(PlanWidth, CardHeight), Needs.Sized(NeedsWidth, CardHeight)] }.In(Anchor.TopRight, new(0, 30, 28, 0)));
        Children = [_panel];
        SubscribeWhenActive(Refresh).To<Inventory>().To<PlayerCity>().To<Perks>();
    }

    /// <summary>The building that the panel describes, or null if it was destroyed.</summary>
    public EntityBehaviour? Building { get => field.Alive(); private set; }

    /// <summary>The button that accepts the offer. Only visible when all requirements are met.</summary>
    public BlockButton ApplyButton { get; }

    /// <summary>The button that leads the player to the unmet requirement. Replaces <see cref="ApplyButton"/> while a requirement is unmet.</summary>
    public BlockButton ShowButton { get; }

    public sealed override ScreenControlMode screenControlMode => ScreenControlMode.None;

    /// <summary>The price, or the unmet requirement if there is one.</summary>
    private protected NeedsCard Needs { get; }

    /// <summary>The first unmet requirement, or null if construction can start.</summary>
    protected abstract Requirement? Missing { get; }

    protected abstract ItemStack[] Cost { get; }

    /// <summary>Where the player pays, for the analytics of purchases.</summary>
    protected abstract LocationType Location { get; }

    protected Panel Paper => _panel.Content;

    protected internal override Task OnActivate(bool push)
    {
        if (Building is { } entity)
            _panelTool = EntityPanelTool.Start(entity, this);
        return base.OnActivate(push);
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        var done = base.OnDeactivate(pop);
        _panelTool?.Stop();
        return done;
    }

    /// <summary>Updates <see cref="Needs"/>. Called when the panel becomes the top screen, and when the player's items, town or perks have changed.</summary>
    protected abstract void Refresh();

    /// <summary>Shows the name of the building and the character who introduces it. Moves the camera so that the building stays visible.</summary>
    protected void ShowBuilding(EntityBehaviour entity, LString name, CharacterData? person, LString words)
    {
        Building = entity;
        WorldController.Instance!.KeepInSight(entity, CoveredHeight);
        _panel.Board.Localized(name);
        _owner.Object.DestroyChildren();
        if (person != null)
            _owner.Add(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF6C15E), 92), words.ToSpeech(212, 27));
    }

    /// <summary>Shows the future building, whose picture must be as wide as <see cref="PictureSize"/>, and what it will give.</summary>
    protected void ShowPlan(UIComponent house, IEnumerable<(string Icon, int Amount)> gains)
    {
        _future.Object.DestroyChildren();
        _future.Add(house.In(Anchor.Bottom, new(0, 0, GainsWidth, 8)));
        house.Object.Scale = Vector3.Zero;
        house.Object.ScaleTo(1, .2f, Ease.OutBack).InRealTime().After(.12f);
        foreach (var (index, (icon, amount)) in gains.Index())
        {
            var pill = index == 0 ? new Pill(66, new Amount(icon, $"+{amount}", 42)) : new Pill(54, new Amount(icon, $"+{amount}", 34));
            _future.Add(pill.In(Anchor.TopRight, new(0, GainsTop + index * GainStep, 24, 0)));
        }
    }

    /// <summary>Shows the current level beside the name, unless it is 0, and the next level beside the picture of the building.</summary>
    protected void ShowLevel(int level, bool hasNext)
    {
        _level.DestroyObject();
        _level = level > 0 ? CreateNumber(level) : null;
        if (_level != null)
            _panel.Board.Add(_level.On(Anchor.Right, -22, 4));
        if (hasNext)
            _future.Add(CreateNumber(level + 1).On(Anchor.TopRight, 14, 4));
    }

    /// <summary>Called when the player has accepted the offer and can pay. Closes the panel with the result true.</summary>
    protected virtual void Begin() => CloseWithResult(true);

    protected virtual Task LeadToRequirement(Requirement missing) => PopulationLimitScreen.ShowRequiredTutorial(missing);

    async Task OnClickApply()
    {
        if (Locked || Missing is not null)
            return;
        using var busy = Lock();
        bool canPay = await UserGlobal.EnsureEnough(Cost, Location);
        if (canPay)
            Begin();
    }

    async Task OnClickShow()
    {
        if (Locked || Missing is not { } missing)
            return;
        using var busy = Lock();
        await LeadToRequirement(missing);
    }

    static Panel CreateNumber(int level)
    {
        var number = Lettering.Outlined($"{level}", 40, Tone.Sky.Ink);
        return new Panel { With = [new BlockShape(Tone.Sky, 20, 6).Drawn()], Children = [number.On(Anchor.Center, y: 3)] }.Sized(68, 66);
    }
}
