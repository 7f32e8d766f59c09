using Corvane.Town;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>The screen for choosing a building's skins. The building shows each selected skin, but only <see cref="ApplyButton"/> saves it.</summary>
/// <remarks>A building can have several parts with their own skins. Each part has a skin group, and the screen shows one group at a time.</remarks>
public sealed class SkinScreen : UIScreen, IScreenSetup<SkinScreen.Data>, IWorldTool, IGestureControl
{
    /// <summary>The size of the camera's view relative to the building. Higher values show more of the surroundings.</summary>
    const float ViewScale = 1.8f;

    /// <summary>The index of the skin group while the player hasn't chosen a part of the building yet.</summary>
    const int NoGroup = -1;

    /// <summary>The name of a part without a skin.</summary>
    internal static readonly Lkey UsualLook = "Usual look";

    static readonly Lkey Wear = "Wear";
    static readonly Lkey WhichPart = "Which one gets a new look?";

    /// <summary>The panel with the skins of one part of the building.</summary>
    readonly SkinRail _rail;

    /// <summary>The question which part of the building gets a new skin. Replaces <see cref="_rail"/> until the player has chosen one.</summary>
    readonly Panel _choosePanel;

    readonly TitleBoard _chooseTitleText = new("", 44, SkinRail.SignWidth);

    /// <summary>The signs above the other parts of the building that have skins.</summary>
    readonly Panel _tooltips = new();

    CitySlotBehaviour _slot = null!;
    SkinSelection _selection = null!;

    /// <summary>The index of the skin group whose skins are shown, or <see cref="NoGroup"/>.</summary>
    int _selectedGroup;

    public SkinScreen()
    {
        ApplyButton = new BlockButton(Tone.Leaf, radius: 30)
        {
            FontSize = 50,
            IgnoresDoubleClicks = true,
            Clicked = () => OnClickApply().Forget()
        }.Localized(Wear);
        _rail = new SkinRail(ApplyButton, Close) { With = [new WindowFit(SkinRail.Width + 20)] };
        _choosePanel = new Panel
        {
            Children =
            [
                _chooseTitleText.In(Anchor.Bottom, new(0, 0, 0, 120)),
                Lettering.Outlined("", 36).Localized(WhichPart).In(Anchor.Bottom, new(0, 0, 0, 50)),
                RoundButton.Close(Close).On(Anchor.Bottom, 270, 163)
            ]
        };
        Children = [_tooltips.In(Anchor.Fill), _choosePanel.In(Anchor.Fill), _rail.In(Anchor.Bottom)];
    }

    /// <summary>What the screen shows when it opens: a building and, unless it is null, a skin that is selected immediately.</summary>
    public sealed record Data(CitySlotBehaviour slot, CitySlotSkinData? selectedSkin = null)
    {
        /// <summary>The index of the skin group that is shown first, or <see cref="NoGroup"/>.</summary>
        public int selectedGroup { get; } = selectedSkin != null ? slot.slotData.GetGroupForSkin(selectedSkin) : FindFirstGroup(slot);

        /// <summary>Returns the only group with a choice. If there is none, the first group just shows the current skin.</summary>
        static int FindFirstGroup(CitySlotBehaviour slot) => SkinChoice.GetGroups(slot).ToArray() switch { [] => 0, [var only] => only, _ => NoGroup };
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public override ScreenType screenType => ScreenType.Skin;

    public BlockButton ApplyButton { get; }

    /// <summary>The cards with the skins for the selected part of the building.</summary>
    public IEnumerable<SkinView> Skins => [.. _rail.Cards.Object.AllBelow<SkinView>()];

    bool IGestureControl.stopOnDrag => false;

    public Task Setup(Data data)
    {
        _slot = data.slot;
        _selection = new(_slot);
        _rail.Title.Localized(_slot.GetName());
        _chooseTitleText.Localized(_slot.GetName());
        SelectSkinGroup(data.selectedGroup);
        return data.selectedSkin is { } skin ? TryOn(skin, skin.view) : Task.CompletedTask;
    }

    /// <summary>Shows the part of the building to which a skin belongs, and scrolls to the skin.</summary>
    /// <returns>The card of the skin. Null if the player can't choose it.</returns>
    public SkinView? GetSkinView(CitySlotSkinData skin)
    {
        int group = _slot.slotData.GetGroupForSkin(skin);
        if (_selectedGroup != group)
            SelectSkinGroup(group);
        var card = Skins.FirstOrDefault(view => view.Data.SkinData == skin);
        if (card != null)
            _rail.Scroll.ScrollTo(card.Rect, 0);
        return card;
    }

    /// <summary>Shows the skins of a part of the building, or lets the player choose a part if the group is <see cref="NoGroup"/>.</summary>
    public void SelectSkinGroup(int group)
    {
        _selectedGroup = group;
        _choosePanel.Object.Active = group == NoGroup;
        _rail.Object.Active = group != NoGroup;
        _rail.Show(
            group == NoGroup ? [] : SkinChoice.GetAvailableSkins(_slot, group),
            _slot.profileSlot.GetSkinData(group),
            skin => TryOn(skin.SkinData, skin.View).Forget());
        UpdateSelection();
        ShowSigns();
        if (active)
            ShowOutline(true);
    }

    protected internal override async Task OnOpen()
    {
        WorldController.Instance!.SaveCameraSize();
        _slot.SetState(SlotState.ChooseSkin);
        foreach (var part in _slot.SkinGroupViews)
            part.OnSkinScreenOpen();
        UpdateCamera(alwaysUpdate: true);
        await base.OnOpen();
    }

    protected internal override async Task OnActivate(bool push)
    {
        ShowOutline(true);
        _slot.Scene?.StartWorldTool(this);
        await base.OnActivate(push);
        if (push && _slot.FirstSkinWithTutorial is { } skin)
            CitySlotSkinTutorial.Start(skin, _slot, this).Forget();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        ShowOutline(false);
        _slot.Scene?.StopWorldTool(this);
        return base.OnDeactivate(pop);
    }

    /// <summary>Removes skins that weren't saved, and restores the camera.</summary>
    protected internal override Task OnClose()
    {
        _slot.SetState(SlotState.Default);
        _slot.UpdateFromProfile().Forget();
        _tooltips.Object.DestroyChildren();
        // Also centres the building, because the HUD could cover it in the upper part of the window.
        WorldController.Instance?.RestoreCameraSize(_slot.Object.WorldPosition).Forget();
        return base.OnClose();
    }

    /// <summary>Moves the panel up from below. There is no fade, because the camera moves at the same time.</summary>
    protected override Task PlayOpenAnim()
    {
        _rail.Animate(-SkinRail.Height, 0, .25f, height => _rail.Rect.Shift = new(0, height), Ease.OutCubic).InRealTime();
        return Task.CompletedTask;
    }

    // While the screen is open, it is the tool of the world. So it receives the clicks outside its panel, which close it.

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds) => true;

    /// <summary>Closes the screen after a click outside the panel, unless the building has signs: the player may just have missed one.</summary>
    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && App.Pointers.TakesClicks(Object) && _tooltips.Object.Children.Count == 0)
            Close();
    }

    /// <summary>Adds a sign above each other part of the building that has skins to choose from.</summary>
    void ShowSigns()
    {
        _tooltips.Object.DestroyChildren();
        foreach (int group in SkinChoice.GetGroups(_slot).Where(group => group != _selectedGroup))
            if (group == _slot.slotData.OwnSkinGroup)
                AddSign(group, () => _slot.Object.WorldPosition + _slot.ui.CenterOffset);
            else if (Array.Find(_slot.SkinGroupViews, part => part.GroupIndex == group) is { HasSign: true } part)
                AddSign(group, () => part.tooltipPivot);
    }

    void AddSign(int group, Func<Vector3> pivot) => _tooltips.Add(new SkinGroupTooltip(group, pivot, _tooltips.Rect, () => SelectSkinGroup(group)));

    /// <summary>Shows or hides the outline of the part whose skins are shown. Until the player has chosen a part, the whole building has one.</summary>
    void ShowOutline(bool shown)
    {
        _slot.SetOutline(shown && (_selectedGroup == NoGroup || _selectedGroup == _slot.slotData.OwnSkinGroup));
        foreach (var part in _slot.SkinGroupViews)
            part.SetOutline(shown && part.GroupIndex == _selectedGroup);
    }

    /// <summary>Selects a skin and shows it on the building, without saving it.</summary>
    async Task TryOn(CitySlotSkinData? skin, AssetReferenceGameObject view)
    {
        // The selection changes before the model has loaded, because the player may already click the button that saves it.
        int group = _selectedGroup;
        _selection.Choose(group, skin);
        UpdateSelection();
        _slot.UpdateSkinArea(skin, group);
        await _slot.ReplaceSkinGroupView(view, group);
        if (opened)
            UpdateCamera(alwaysUpdate: false);
    }

    void UpdateSelection()
    {
        var chosen = _selection[_selectedGroup];
        // The selected skin may have no card, for example if the building must keep its current skin. Then the current skin's card is marked.
        if (!Skins.Any(card => card.Data.SkinData == chosen))
            chosen = _slot.profileSlot.GetSkinData(_selectedGroup);
        foreach (var card in Skins)
            card.IsSelected = card.Data.SkinData == chosen;
        ApplyButton.Interactable = _selection.Savable.Any();
    }

    /// <summary>Moves the camera so that the building is visible above the panel, always or only if it is too large for the current view.</summary>
    void UpdateCamera(bool alwaysUpdate)
    {
        var camera = WorldController.Instance!.CameraController;
        var size = _slot.View.Alive()?.Bounds.Size ?? Vector3.One;
        float needed = camera.ClampSize(MathF.Max(size.Y, MathF.Max(size.X, size.Z) / 2) * ViewScale);
        if (alwaysUpdate || needed > camera.Size)
            camera.MoveCameraTo(_slot.Object.WorldPosition, needed, offset: FieldSpace.FromWorld(FieldSpace.Near) * needed * .5f + _slot.SkinScreenOffset);
    }

    async Task OnClickApply()
    {
        List<PlayerCity.SetSlotSkin.SkinGroup> groups = [.. _selection.Savable];
        if (groups.Count > 0 && _slot.profileSlot.CanWearSkins)
        {
            using var busy = Lock();
            // The replaced skins return to the inventory. Without this, a tutorial would present them as new.
            foreach (var worn in groups.Select(group => _slot.profileSlot.GetSkinData(group.index)).OfType<CitySlotSkinData>())
                GameSceneSkins.CompleteTutorial(worn, _slot);
            await new PlayerCity.SetSlotSkin { sceneId = _slot.sceneId, groups = groups };
        }
        Close();
    }
}
