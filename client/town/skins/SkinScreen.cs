using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The screen for choosing a building's skins. The building shows each selected skin, but only <see cref="ApplyButton"/> saves it.</summary>
/// <remarks>Each part of a building that has its own skins is a skin group. SkinScreen.Town.cs controls what the player sees of the town.</remarks>
public sealed partial class SkinScreen : UIScreen, IScreenSetup<SkinScreen.Data>
{
    /// <summary>The index of the skin group while the player hasn't chosen a part of the building yet.</summary>
    const int NoGroup = -1;

    /// <summary>The name of a part without a skin.</summary>
    internal static readonly Lkey UsualLook = "Usual look";

    static readonly Lkey Wear = "Wear";
    static readonly Lkey WhichPart = "Which one gets a new look?";

    // Only one of these is visible: the skins of one part of the building, or the question which part gets a new skin.
    readonly SkinRail _rail;
    readonly Panel _choosePanel = new();
    readonly TitleBoard _chooseTitleText = new("", 44, HangerRail.SignWidth);

    readonly SkinSigns _signs;
    CitySlotBehaviour _slot = null!;
    SkinSelection _selection = null!;

    /// <summary>The index of the skin group whose skins are shown, or <see cref="NoGroup"/>.</summary>
    int _selectedGroup;

    public SkinScreen()
    {
        ApplyButton = new(Tone.Leaf, radius: 30) { FontSize = 50, IgnoresDoubleClicks = true, Clicked = () => OnClickApply().Forget() };
        ApplyButton.Localized(Wear);
        _rail = new SkinRail(ApplyButton, Close) { With = [new WindowFit(HangerRail.Width + 20)] };
        _signs = new(SelectSkinGroup);
        _choosePanel.Add(
            _chooseTitleText.In(Anchor.Bottom, new(0, 0, 0, 120)),
            Lettering.Outlined("", 36).Localized(WhichPart).In(Anchor.Bottom, new(0, 0, 0, 50)),
            RoundButton.Close(Close).On(Anchor.Bottom, 270, 163));
        Children = [_signs.In(Anchor.Fill), _choosePanel.In(Anchor.Fill), _rail.In(Anchor.Bottom)];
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
    public IEnumerable<SkinView> Skins => _rail.Cards;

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
        var card = Skins.FirstOrDefault(card => card.Data.SkinData == skin);
        if (card != null)
            _rail.ScrollTo(card);
        return card;
    }

    /// <summary>Shows the skins of a part of the building, or lets the player choose a part if the group is <see cref="NoGroup"/>.</summary>
    public void SelectSkinGroup(int group)
    {
        _selectedGroup = group;
        _choosePanel.Object.Active = group == NoGroup;
        _rail.Object.Active = group != NoGroup;
        if (group == NoGroup)
            _rail.Clear();
        else
            ShowSkins();
        _signs.Show(_slot, group);
        if (active)
            ShowOutline(true);
    }

    void ShowSkins()
    {
        var skins = SkinChoice.GetAvailableSkins(_slot, _selectedGroup);
        _rail.Show(skins, _slot.profileSlot.GetSkinData(_selectedGroup), skin => TryOn(skin.SkinData, skin.View).Forget());
        UpdateSelection();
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

    /// <summary>Marks the card of the selected skin, and enables the button if there is a change to save.</summary>
    void UpdateSelection()
    {
        var selected = _selection[_selectedGroup];
        // The selected skin may have no card, for example if the building must keep its current skin. Then the current skin's card is marked.
        if (!Skins.Any(card => card.Data.SkinData == selected))
            selected = _slot.profileSlot.GetSkinData(_selectedGroup);
        foreach (var card in Skins)
            card.IsSelected = card.Data.SkinData == selected;
        ApplyButton.Interactable = _selection.Savable.Any();
    }

    /// <summary>Saves the selected skins of all parts, and closes the screen.</summary>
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
