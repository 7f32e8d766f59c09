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

    readonly ShapeImage _picture = new PlateShape(Color.Hex(0xEFF5D4), 92).Drawn().Sized(184, 184);
    readonly Label _entityName = Lettering.Plain("", 34);

    /// <summary>The duration of the construction.</summary>
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);

    /// <summary>The price and the button, or what the player must do first.</summary>
    readonly Column _offer = new() { Gap = 26, Align = new(.5f) };
    readonly ClickDelay _clickDelay = new();
    CityDecorationBehaviour _decor = null!;

    /// <summary>The object under the pointer when the press began, since the view may move during the press. Null for the ground.</summary>
    IDefaultTapHandler? _pressed;

    public BuildDecorationTooltip()
    {
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 36, Clicked = OnBuild }.Sized(274, 76).Localized(Build);
        var left = new Column { Gap = 14, Align = new(.5f), Children = [_picture, _timer] };
        var right = new Column { Gap = 14, Align = new(.5f), Children = [_entityName, _offer] };
        var content = new Row { Gap = 22, Align = new(.5f), Children = [left, right] };
        Card = new Bubble(content) { Padding = new(24, 22), TailLength = 26 }.OverCenter();
        With = [_clickDelay];
        Children = [Card];
        FollowWhileEnabled(() => Perks.Follow(UpdateDuration));
    }

    /// <summary>The bubble with the content. It stays inside the window, even if the lot is at the edge.</summary>
    public Bubble Card { get; }

    /// <summary>The button that builds the decoration. Only visible if nothing else must be done first.</summary>
    public BlockButton ApplyButton { get; }

    public override bool DestroyOnClose => true;

    EntityBehaviour? IWorldTool.Subject => _decor;

    /// <summary>Opens the tooltip above the decoration's lot, and marks the other free lots. Must be called only once.</summary>
    /// <param name="requirements">The unmet requirements, or null if there are none.</param>
    public Task Show(CityDecorationBehaviour decoration, Requirement? requirements)
    {
        _decor = decoration;
        _picture.Add(Icons.Image(decoration.slotData.mainView.guid, 226));
        _entityName.Localized(decoration.slotData.caption);
        if (decoration.GetActiveDependencies().FirstOrDefault() is { } activeDependence)
            ShowDependence(activeDependence);
        else if (requirements is not null)
            ShowRequirements(requirements);
        else
            ShowPrice(decoration.slotData.cost);
        DecorationPointTooltip.ShowPoints(decoration);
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
        DecorationPointTooltip.HidePoints(_decor);
    }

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

    /// <summary>Shows another building, which must reach a certain level first.</summary>
    void ShowDependence(SlotDependence activeDependence) => _offer.Add(
        Icons.Image(activeDependence.GetView()!.guid, 110),
        Lettering.Plain("", 28).Localized(DependenceLevel[activeDependence.Level]),
        new RoundButton(Tone.Sky, "search", 34) { Clicked = () => OnDependence(activeDependence) });

    void ShowRequirements(Requirement requirements)
    {
        var requirementsList = new SimpleList { prefab = () => new RequirementView(72), With = [new Column { Gap = 10, Align = new(.5f) }] };
        requirementsList.SetData(requirements);
        _offer.Add(requirementsList);
        if (PopulationLimitScreen.CanShow(requirements))
            _offer.Add(new RoundButton(Tone.Sky, "search", 34) { Clicked = OnRequirements });
    }

    /// <summary>Shows coins or diamonds on the button, and other items above it.</summary>
    void ShowPrice(ItemStack[] cost)
    {
        ItemStack[] goods = ApplyButton.ShowCost(cost);
        if (cost.Length == 0)
            ApplyButton.Price = $"{GlobalKeys.Free}";
        if (goods.Length > 0)
        {
            var buildPrice = new SimpleList { prefab = () => new NeedItemStackFull(size: 98), With = [new Row { Gap = 14, Align = new(.5f) }] };
            buildPrice.SetData(goods);
            _offer.Add(buildPrice);
        }
        _offer.Add(ApplyButton);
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
        // Null if the player has met the requirements since the tooltip opened.
        if (_decor.GetRequirement() is { } missing)
            PopulationLimitScreen.ShowRequiredTutorial(missing).Forget();
    }
}
