using Corvane.Gui.Spending;
using Corvane.Gui.World;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Offers to build a decoration on its empty lot. If the player must do something else first, shows that in place of the price.</summary>
/// <remarks>While the tooltip is open, it receives all presses on the world. A click beside it closes it.</remarks>
public sealed class BuildDecorationTooltip : EntityTooltip, IWorldTool
{
    static readonly Lkey Build = "Build";
    static readonly Lkey<int> DependenceLevel = "Level [value]";

    /// <summary>The duration of the construction.</summary>
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);
    readonly Label _entityName = Lettering.Plain("", 34);
    readonly ClickDelay _clickDelay = new();

    /// <summary>The decoration, from <see cref="Show"/> on. The tooltip is inactive before that.</summary>
    CityDecorationBehaviour _decor = null!;

    public BuildDecorationTooltip()
    {
        ApplyButton = new BlockButton(Tone.Leaf) { FontSize = 36, Clicked = OnBuild }.Sized(274, 76).Localized(Build);
        With = [_clickDelay];
        Children = [Card];
        FollowWhileEnabled(() => Perks.Follow(UpdateDuration));
    }

    /// <summary>The bubble with the content. It stays inside the window, even if the lot is at the edge.</summary>
    public Bubble Card { get; } = new Bubble { Padding = new(24, 22), TailLength = 26 }.OverCenter();

    /// <summary>The button that builds the decoration. Only visible if nothing else must be done first.</summary>
    public BlockButton ApplyButton { get; }

    public override bool DestroyOnClose => true;

    EntityBehaviour? IWorldTool.Subject => _decor;

    /// <summary>Opens the tooltip above the decoration's lot, and marks the other free lots. Must be called only once.</summary>
    /// <param name="requirements">The unmet requirements, or null if there are none.</param>
    public Task Show(CityDecorationBehaviour decoration, Requirement? requirements)
    {
        _decor = decoration;
        Card.Add(CreateContent(requirements));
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

    IGestureControl? IWorldTool.Tap(Vector2 point) => new PanelTapHandler(_decor);

    Task<bool> IWorldTool.TryEnd()
    {
        Close();
        return Task.FromResult(true);
    }

    /// <summary>Called when the tooltip is no longer the scene's tool, for example because another one has replaced it.</summary>
    void IWorldTool.StopTool() => Close();

    Row CreateContent(Requirement? requirements)
    {
        var picture = new PlateShape(Color.Hex(0xEFF5D4), 92).Drawn().Sized(184, 184);
        picture.Add(Icons.Image(_decor.slotData.mainView.guid, 226));
        var offer = new Column { Gap = 26, Align = new(.5f), Children = [.. CreateOffer(requirements)] };
        var left = new Column { Gap = 14, Align = new(.5f), Children = [picture, _timer] };
        var right = new Column { Gap = 14, Align = new(.5f), Children = [_entityName.Localized(_decor.slotData.caption), offer] };
        return new Row { Gap = 22, Align = new(.5f), Children = [left, right] };
    }

    /// <summary>Creates the price and the button or, if the player must do something else first, a description of that.</summary>
    UIComponent[] CreateOffer(Requirement? requirements) =>
        _decor.GetActiveDependencies().FirstOrDefault() is { } activeDependence ? CreateDependence(activeDependence)
            : requirements is not null ? CreateRequirements(requirements)
            : CreatePrice(_decor.slotData.cost);

    /// <summary>Describes another building, which must reach a certain level first.</summary>
    UIComponent[] CreateDependence(SlotDependence activeDependence) =>
    [
        Icons.Image(activeDependence.GetView()!.guid, 110),
        Lettering.Plain("", 28).Localized(DependenceLevel[activeDependence.Level]),
        CreateSearchButton(() => OnDependence(activeDependence))
    ];

    UIComponent[] CreateRequirements(Requirement requirements)
    {
        var requirementsList = new SimpleList { prefab = () => new RequirementView(72), With = [new Column { Gap = 10, Align = new(.5f) }] };
        requirementsList.SetData(requirements);
        return PopulationLimitScreen.CanShow(requirements) ? [requirementsList, CreateSearchButton(OnRequirements)] : [requirementsList];
    }

    /// <summary>Shows coins or diamonds on the button, and other items above it.</summary>
    UIComponent[] CreatePrice(ItemStack[] cost)
    {
        ItemStack[] goods = ApplyButton.ShowCost(cost);
        if (cost.Length == 0)
            ApplyButton.Price = $"{GlobalKeys.Free}";
        if (goods.Length == 0)
            return [ApplyButton];
        var buildPrice = new SimpleList { prefab = () => new NeedItemStackFull(size: 98), With = [new Row { Gap = 14, Align = new(.5f) }] };
        buildPrice.SetData(goods);
        return [buildPrice, ApplyButton];
    }

    static RoundButton CreateSearchButton(Action clicked) => new(Tone.Sky, "search", 34) { Clicked = clicked };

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
