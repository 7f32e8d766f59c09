using Corvane.Gui.Spending;
using Corvane.Gui.World;
using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Offers to build a decoration: shows the price, or what must be done first. A click elsewhere closes it and is then handled normally.</summary>
public sealed class BuildDecorationTooltip : EntityTooltip, IWorldTool, IGestureControl
{
    static readonly Lkey Build = "Build";
    static readonly Lkey<int> DependenceLevel = "Level [value]";

    readonly Image _view = Picture(226);
    readonly LText _entityName = new(Lettering.Plain("", 34));
    readonly TimeLabel _timer = new("", Palette.Cocoa, 32);
    readonly SimpleList _buildPrice = new() { prefab = () => new NeedItemStackFull(size: 98), With = [new Row { Gap = 14, Align = new(.5f) }] };
    readonly Panel _buildBlock, _dependenceBlock, _requirementsBlock;
    readonly Image _dependenceImage = Picture(110);
    readonly LText _dependenceLevel = new(Lettering.Plain("", 28));
    readonly SimpleList _requirementsList = new() { prefab = () => new RequirementView(72), With = [new Column { Gap = 10, Align = new(.5f) }] };
    readonly RoundButton _dependenceButton = new(Tone.Sky, "search", 34), _requirementsButton = new(Tone.Sky, "search", 34);
    readonly ClickDelay _clickDelay = new();
    CityDecorationBehaviour? _decor;
    SlotDependence? _activeDependence;
    IDefaultTapHandler? _met;

    /// <summary>Whether the tooltip still marks free lots in the town and handles clicks on the world. <see cref="Release"/> ends both.</summary>
    bool _isOffering;

    public BuildDecorationTooltip()
    {
        ApplyButton.Clicked = OnBuild;
        _dependenceButton.Clicked = OnDependence;
        _requirementsButton.Clicked = OnRequirements;
        _buildBlock = Block(_buildPrice, ApplyButton);
        _dependenceBlock = Block(_dependenceImage, _dependenceLevel, _dependenceButton);
        _requirementsBlock = Block(_requirementsList, _requirementsButton);
        var plate = new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 92), TakesPointers = false, Rect = { Size = new(184) }, Children = [_view] };
        var picture = new Column { Gap = 14, Align = new(.5f), Children = [plate, _timer] };
        var details = new Column { Gap = 14, Align = new(.5f), Children = [_entityName, _buildBlock, _dependenceBlock, _requirementsBlock] };
        var content = new Row { Gap = 22, Align = new(.5f), Children = [picture, details] };
        Card = new Bubble(content) { Padding = new(24, 22), TailLength = 26 }.OverCenter();
        With = [_clickDelay];
        Children = [Card];
        Own(Release);
    }

    /// <summary>The bubble with the content. It stays inside the window, even if the lot is at the edge.</summary>
    public Bubble Card { get; }

    public BlockButton ApplyButton { get; } = new BlockButton(Tone.Leaf, "") { FontSize = 36, Rect = { Size = new(274, 76) } }.Localized(Build);

    public override bool DestroyOnClose => true;

    /// <summary>Opens the tooltip above the decoration's lot. The requirements are those that are unmet, or null.</summary>
    public Task Show(CityDecorationBehaviour decoration, Requirement? requirements)
    {
        _decor = decoration;
        _activeDependence = decoration.GetActiveDependencies().FirstOrDefault();
        ShowBlocks(requirements);
        _entityName.text = decoration.slotData.caption;
        _view.Sprite = App.Assets.Get<Sprite>(decoration.slotData.mainView.guid);
        ShowCost(decoration.slotData.cost);
        _isOffering = true;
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
        Release();
    }

    EntityBehaviour? IWorldTool.Subject => _decor;

    void IWorldTool.StopTool() => Close();

    Task<bool> IWorldTool.TryEnd()
    {
        Close();
        return Task.FromResult(true);
    }

    IGestureControl? IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point) => _met = _decor?.Scene?.RaycastTap(point);

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp)
            _decor?.Scene?.TapBesideSubject(_met);
    }

    protected override void OnEnable() => OwnWhileEnabled(Perks.Follow(UpdateDuration));

    static Image Picture(float size) => new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(size) } };

    static Panel Block(params ReadOnlySpan<SceneObject> parts) => new() { With = [new Column { Gap = 26, Align = new(.5f) }], Children = [.. parts] };

    /// <summary>Shows one of three parts: a building that needs a higher level first, another unmet requirement, or the price.</summary>
    void ShowBlocks(Requirement? requirements)
    {
        _dependenceBlock.Object.Active = _activeDependence != null;
        _requirementsBlock.Object.Active = _activeDependence == null && requirements is not null;
        _buildBlock.Object.Active = _activeDependence == null && requirements is null;
        if (_activeDependence is { } dependence)
        {
            _dependenceLevel.text = DependenceLevel[dependence.Level];
            _dependenceImage.Sprite = App.Assets.Get<Sprite>(dependence.GetView()!.guid);
        }
        _requirementsList.SetData(requirements);
        _requirementsButton.Object.Active = PopulationLimitScreen.CanShow(requirements);
    }

    /// <summary>Shows coins or diamonds on the button, and other items above it.</summary>
    void ShowCost(ItemStack[] cost)
    {
        ItemStack[] goods = ApplyButton.ShowCost(cost);
        if (cost.Length == 0)
            ApplyButton.Price = $"{GlobalKeys.Free}";
        _buildPrice.Object.Active = goods.Length > 0;
        _buildPrice.SetData(goods);
    }

    void UpdateDuration()
    {
        var duration = _decor?.profileSlot.GetBuildDuration() ?? Duration.Zero;
        _timer.Object.Active = !duration.IsZero;
        _timer.Localized(new LDuration(duration, Duration.Countdown));
    }

    void OnBuild()
    {
        Close();
        _decor!.StartBuild(_decor.slotData.cost).Forget();
    }

    void OnDependence()
    {
        Close();
        ShowEntityTutorial.Start(_activeDependence!.Slot!).Forget();
    }

    void OnRequirements()
    {
        Close();
        if (_decor!.GetRequirement() is { } missing)
            PopulationLimitScreen.ShowRequiredTutorial(missing).Forget();
    }

    void Release()
    {
        if (_decor is not { IsDestroyed: false, Scene: { IsDestroyed: false } scene } decoration || !_isOffering)
            return;
        _isOffering = false;
        scene.StopWorldTool(this);
        GameScenePlayerCity.Get(scene)?.HidePoints(decoration);
    }
}
