using Corvane.Gui.Spending;
using Corvane.Gui.World;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Offers to build a decoration on its empty lot. If the player must do something else first, shows that in place of the price.</summary>
/// <remarks>While it is open, it receives all presses on the world. A click closes it. If another object was clicked, that object reacts, too.</remarks>
public sealed class BuildDecorationTooltip : EntityTooltip, IWorldTool, IGestureControl
{
    static readonly Lkey Build = "Build";
    static readonly Lkey<int> DependenceLevel = "Level [value]";

    readonly Row _content = new() { Gap = 22, Align = new(.5f) };

    /// <summary>The duration of the construction.</summary>
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);
    readonly ClickDelay _clickDelay = new();
    CityDecorationBehaviour _decor = null!;

    /// <summary>The object under the pointer when the press began, since the view may move during the press. Null for the ground.</summary>
    IDefaultTapHandler? _pressed;

    public BuildDecorationTooltip()
    {
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 36, Clicked = OnBuild }.Sized(274, 76).Localized(Build);
        Card = new Bubble(_content) { Padding = new(24, 22), TailLength = 26 }.OverCenter();
        With = [_clickDelay];
        Children = [Card];
        FollowWhileEnabled(() => Perks.Follow(UpdateDuration));
    }

    /// <summary>The bubble with the content. It stays inside the window, even if the lot is at the edge.</summary>
    public Bubble Card { get; }

    /// <summary>The button that builds the decoration. Only visible if nothing else must be done first.</summary>
    public BlockButton ApplyButton { get; }

    public override bool DestroyOnClose => true;

    /// <summary>Opens the tooltip above the decoration's lot, and marks the other free lots. Must be called only once.</summary>
    /// <param name="requirements">The unmet requirements, or null if there are none.</param>
    public Task Show(CityDecorationBehaviour decoration, Requirement? requirements)
    {
        _decor = decoration;
        _content.Add(CreatePicture(), CreateOffer(requirements));
        GameScenePlayerCity.Get(decoration.Scene)?.ShowPoints(decoration);
        decoration.Scene!.StartWorldTool(this);
        Card.Pop();
        _clickDelay.Begin();
        return Show(decoration);
    }

    public override void Close()
    {
        if (!Shown)
            return;
        base.Close();
        if (_decor.Scene.Alive() is not { } scene)
            return;
        scene.StopWorldTool(this);
        GameScenePlayerCity.Get(scene)?.HidePoints(_decor);
    }

    EntityBehaviour? IWorldTool.Subject => _decor;

    void IWorldTool.StopTool() => Close();

    Task<bool> IWorldTool.TryEnd()
    {
        Close();
        return Task.FromResult(true);
    }

    IGestureControl? IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point) => _pressed = _decor.Scene?.RaycastTap(point);

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        // This closes the tooltip through TryEnd, and then lets the clicked object react.
        if (touchUp)
            _decor.Scene?.TapBesideSubject(_pressed);
    }

    Column CreatePicture()
    {
        var plate = new PlateShape(Color.Hex(0xEFF5D4), 92).Drawn().Sized(184, 184);
        plate.Add(Icons.Image(_decor.slotData.mainView.guid, 226));
        return new Column { Gap = 14, Align = new(.5f), Children = [plate, _timer] };
    }

    /// <summary>Creates the name and, below it, a building that needs a higher level first, other unmet requirements, or the price.</summary>
    Column CreateOffer(Requirement? requirements)
    {
        var entityName = Lettering.Plain("", 34).Localized(_decor.slotData.caption);
        UIComponent[] parts = _decor.GetActiveDependencies().FirstOrDefault() is { } activeDependence ? CreateDependence(activeDependence)
            : requirements is not null ? CreateRequirements(requirements)
            : CreatePrice();
        return new Column { Gap = 14, Align = new(.5f), Children = [entityName, new Column { Gap = 26, Align = new(.5f), Children = [.. parts] }] };
    }

    UIComponent[] CreateDependence(SlotDependence activeDependence) =>
    [
        Icons.Image(activeDependence.GetView()!.guid, 110),
        Lettering.Plain("", 28).Localized(DependenceLevel[activeDependence.Level]),
        new RoundButton(Tone.Sky, "search", 34) { Clicked = () => OnDependence(activeDependence) }
    ];

    UIComponent[] CreateRequirements(Requirement requirements)
    {
        var requirementsList = new SimpleList { prefab = () => new RequirementView(72), With = [new Column { Gap = 10, Align = new(.5f) }] };
        requirementsList.SetData(requirements);
        return !PopulationLimitScreen.CanShow(requirements) ? [requirementsList]
            : [requirementsList, new RoundButton(Tone.Sky, "search", 34) { Clicked = OnRequirements }];
    }

    /// <summary>Shows coins or diamonds on the button, and other items above it.</summary>
    UIComponent[] CreatePrice()
    {
        var cost = _decor.slotData.cost;
        ItemStack[] goods = ApplyButton.ShowCost(cost);
        if (cost.Length == 0)
            ApplyButton.Price = $"{GlobalKeys.Free}";
        if (goods.Length == 0)
            return [ApplyButton];
        var buildPrice = new SimpleList { prefab = () => new NeedItemStackFull(size: 98), With = [new Row { Gap = 14, Align = new(.5f) }] };
        buildPrice.SetData(goods);
        return [buildPrice, ApplyButton];
    }

    void UpdateDuration()
    {
        var duration = _decor.profileSlot.GetBuildDuration();
        _timer.Object.Active = !duration.IsZero;
        _timer.Localized(new LDuration(duration, Duration.Countdown));
    }

    void OnBuild()
    {
        Close();
        _decor.StartBuild(_decor.slotData.cost).Forget();
    }

    void OnDependence(SlotDependence activeDependence)
    {
        Close();
        ShowEntityTutorial.Start(activeDependence.Slot!).Forget();
    }

    void OnRequirements()
    {
        Close();
        if (_decor.GetRequirement() is { } missing)
            PopulationLimitScreen.ShowRequiredTutorial(missing).Forget();
    }
}
