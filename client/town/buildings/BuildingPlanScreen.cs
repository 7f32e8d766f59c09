using Corvane.Spending;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The base class of panels that offer to build or upgrade a building. They show a preview, and the price or an unmet requirement.</summary>
/// <remarks>Derived classes call <see cref="ShowBuilding"/> and fill the <see cref="Plan"/>. The result is true if the player accepts and can pay.</remarks>
public abstract class BuildingPlanScreen : UIScreen<bool>
{
    const float Width = 1716, PlanWidth = 594, NeedsWidth = 504, CardHeight = 328;

    /// <summary>The lowest position of the building, as a fraction of the window's height. Higher than the panel, so that the lot's front is visible.</summary>
    const float CoveredHeight = .62f;

    static readonly Lkey Build = "Build";

    readonly BottomPanel _panel = new BottomPanel { With = [new WindowFit(Width + 40)] }.Sized(Width, 420);

    /// <summary>The character who introduces the building, and a speech bubble.</summary>
    readonly Panel _owner = new();

    /// <summary>The building's current level, beside its name. Null if nothing is built yet.</summary>
    LevelPlate? _level;

    /// <summary>Handles presses on the world while the panel is the top screen.</summary>
    EntityPanelTool? _panelTool;

    protected BuildingPlanScreen()
    {
        _panel.Closing = Close;
        // Longer names are shrunk, because the picture of the building is beside them.
        _panel.Board.LongestText = 430;
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 40, Clicked = () => OnClickApply().Forget() }.Localized(Build);
        ShowButton = new BlockButton(Tone.Sky) { FontSize = 40, Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        Needs = new NeedsCard(ApplyButton, ShowButton);
        _panel.Content.Add(
            _owner.In(Anchor.Fill),
            new Row { Gap = 22, Children = [Plan.Sized(PlanWidth, CardHeight), Needs.Sized(NeedsWidth, CardHeight)] }.In(Anchor.TopRight, new(0, 30, 28, 0)));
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

    /// <summary>The future building, and what it will give.</summary>
    protected BuildingPlan Plan { get; } = new();

    /// <summary>The price, or the unmet requirement if there is one.</summary>
    private protected NeedsCard Needs { get; }

    /// <summary>The first unmet requirement, or null if construction can start.</summary>
    protected abstract Requirement? Missing { get; }

    protected abstract ItemStack[] Cost { get; }

    /// <summary>Where the player pays, for the analytics of purchases.</summary>
    protected abstract LocationType Location { get; }

    /// <summary>The panel's paper, to which derived classes can add parts.</summary>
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

    /// <summary>Introduces a building with its name, its sound and a character. Moves the camera so that the building stays visible.</summary>
    /// <param name="level">The current level of the building. 0 isn't shown.</param>
    protected void ShowBuilding(EntityBehaviour entity, SoundEntityData? sounds, LString name, CharacterData? person, LString words, int level = 0)
    {
        sounds?.dialogEvent?.PlayOnceInDefault();
        Building = entity;
        WorldController.Instance!.KeepInSight(entity, CoveredHeight);
        _panel.Board.Localized(name);
        _level.DestroyObject();
        _level = level > 0 ? new LevelPlate(level).On(Anchor.Right, -22, 4) : null;
        if (_level != null)
            _panel.Board.Add(_level);
        _owner.Object.DestroyChildren();
        if (person != null)
            _owner.Add(
                new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(0xF6C15E), 92).In(Anchor.Left, new(26, 0, 0, 72)),
                words.ToSpeech(212, 27).In(Anchor.Left, new(232, 0, 0, 80)));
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
}
