using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>Shows the cargo of a plane in a chest. A click opens the chest; then clicks and drags over the items collect them.</summary>
public sealed class ChestScreenHydro : PurseScreen, IScreenSetup<int>, IDropTargetProvider, IPointerClick, IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>The width of the chest, the upper edge of its front, and the height of the front, in UI units.</summary>
    const float Width = 1060, FrontTop = 250, FrontHeight = 250;

    static readonly Lkey CollectAwards = "Sweep to collect";

    readonly StorageCount _storage = new();
    readonly Figure _pilot = new Figure(App.Assets.Get<Sprite>("ivy"), 1010).OnFoot(324, 1390);
    readonly Panel _chest = new() { Rect = { Anchor = Anchor.Left with { Pivot = new(.5f) }, Size = new(Width, 560) } };

    /// <summary>The pictures of the items, which are partly hidden by the chest's front, and the elements in front of it that receive clicks.</summary>
    readonly Panel _goods = new(), _slots = new();

    /// <summary>The lid of the chest.</summary>
    readonly ShapeImage _boxUp = new CrateShape(CrateShape.Layer.Lid).Drawn();

    readonly TitleBoard _board = new("", 56, 460);
    readonly Label _tapText = Lettering.Outlined("", 42);
    readonly RoundButton _closeButton;
    readonly List<HydroAwardStackView> _awardsList = [];

    readonly CargoSweep _sweep;
    int _planeId;
    bool _chestOpened;

    public ChestScreenHydro() : base(new(-122, -32))
    {
        _sweep = new(index => Plane.award?.At(index) is { done: false }, Collect);
        DrawChest();
        var hint = new Row { Gap = 14, Align = new(.5f), Children = [Icons.Inline("handUp", 142), _tapText] };
        _chest.Add(_slots.In(Anchor.Fill), _board.On(Anchor.Top, y: -200), hint.Sized(900, 100).On(Anchor.Top, y: 590));
        _closeButton = CreateCloseButton();
        Body.Add(
            new TouchArea().In(Anchor.Fill),
            _pilot,
            _chest,
            _storage.In(Anchor.TopRight, new(0, 32, 122 + PurseWidth, 0)),
            _closeButton);
    }

    public override ScreenType screenType => ScreenType.ChestScreenHydro;

    public IReadOnlyList<HydroAwardStackView> Awards => _awardsList;

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![_planeId]!;

    /// <summary>Returns whether the player hasn't seen the chest with the plane's cargo yet. Only then, the chest has its lid.</summary>
    /// <remarks>Ignores the time of the last visit if it is in the future, because the device's clock was wrong then.</remarks>
    /// <param name="planeId">The index of a plane that has landed.</param>
    public static bool IsNewAward(int planeId) =>
        Hydroplanes.InstanceReadonly.planes![planeId]!.finishTime > GameTime.CorrectPastTime(Storage.Player().GetOpenTime(planeId));

    /// <summary>Opens this screen, so that the player can collect the cargo of a plane. Completes when the screen closes.</summary>
    public static async Task Unload(int planeId)
    {
        // Keeps a waiting tutorial from starting now, because it would close the screen again.
        using (TutorialSystem.Lock())
            await ScreenController.Screen<ChestScreenHydro>().Show(planeId).WaitForClose();
        HydroplaneBuyPlaneTutorial.TryStart().Forget();
    }

    /// <summary>Returns the barn's counter on this screen for items, and null for other rewards.</summary>
    IDropTarget? IDropTargetProvider.GetDropTarget(ItemStack stack) => _storage.IsTarget(stack) ? _storage : null;

    public async Task Setup(int planeId)
    {
        _pilot.Person = await App.Assets.LoadAsync<Sprite>("ivyFigure");
        _planeId = planeId;
        _chestOpened = !IsNewAward(planeId);
        Storage.Player().SetOpenTime(planeId, Timestamp.Now);
        _sweep.Clear();
        _board.Localized(Plane.island!.caption);
        _boxUp.Object.Active = !_chestOpened;
        MoveLid(0);
        ArrangeSlots(Plane.award!.Length);
        ShowState();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (_sweep.dragActive)
            return;
        if (!_chestOpened)
            Open();
        else if (GUIUtils.GetUnderMouseElement<HydroAwardStackView>(e.Position) is { } slot)
            OnAwardClick(slot.Index);
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => _sweep.Begin(e.PressPosition, _chestOpened);

    void IPointerDrag.OnPointerDrag(PointerEvent e) => _sweep.MoveTo(e.Position);

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e) => _sweep.End(e.Position);

    public void OnAwardClick(int index) => _sweep.Add(index);

    protected override SoundData? openSound => SoundConfig.C.hydroplaneGetAwardEvent;

    protected override void Arrange()
    {
        // Centres the chest in the space to the right of the pilot.
        float left = ScreenWidth * .29f, room = ScreenWidth - left - 40;
        _chest.Rect.Position = new(left + room / 2, -100);
        _chest.Object.Scale = new(MathF.Min(1, room / (Width + 40)));
        _pilot.Rect.Position = new(ScreenWidth * .17f, _pilot.Rect.Position.Y);
    }

    /// <summary>Adds the layers of the chest from back to front, with the goods between them.</summary>
    void DrawChest()
    {
        var rays = Icons.Image("fx-rays", 1520);
        rays.Color = Tone.Honey.Light.Fade(.8f);
        _chest.Add(
            rays.Around(Width / 2, 170),
            new CrateShape(CrateShape.Layer.Back).Drawn().At(0, FrontTop - 96, Width, 98),
            new CrateShape(CrateShape.Layer.Straw).Drawn().At(30, FrontTop - 76, Width - 60, 84),
            _goods.In(Anchor.Fill),
            new CrateShape(CrateShape.Layer.Straw).Drawn().At(14, FrontTop - 40, Width - 28, 56),
            new CrateShape(CrateShape.Layer.Front).Drawn().At(0, FrontTop, Width, FrontHeight),
            _boxUp.At(-20, FrontTop - 104, Width + 40, 134));
    }

    void ArrangeSlots(int count)
    {
        while (_awardsList.Count < count)
        {
            _awardsList.Add(new(_awardsList.Count, _goods));
            _slots.Add(_awardsList[^1]);
        }
        for (int i = 0; i < _awardsList.Count; i++)
            _awardsList[i].Arrange(Width * (i + .5f) / count, Width / count);
    }

    void Open()
    {
        _chestOpened = true;
        SoundConfig.C.hydroplaneOpenAwardChestEvent.PlayOnceInUI();
        _boxUp.Animate(0, 1, .5f, MoveLid, Ease.InQuad).InRealTime().OnEnd(_ => _boxUp.Object.Active = false);
        ShowState();
        foreach (var slot in _awardsList)
            slot.ShowUp();
    }

    /// <param name="progress">0 puts the lid on the chest, 1 moves it out of the window.</param>
    void MoveLid(float progress)
    {
        _boxUp.Rect.Shift = new(progress * 300, progress * 900);
        _boxUp.Object.Angles = new(0, 0, -40 * progress);
    }

    void ShowState()
    {
        var cargo = Plane.award ?? [];
        foreach (var (i, slot) in _awardsList.Index())
        {
            slot.Object.Active = i < cargo.Length;
            if (i < cargo.Length)
                slot.SetData(cargo[i]);
        }
        _goods.Object.Active = _slots.Object.Active = _closeButton.Object.Active = _chestOpened;
        _tapText.Localized(_chestOpened ? CollectAwards : GlobalKeys.TapToContinue);
    }

    /// <summary>Collects one item. Closes the screen after the last one.</summary>
    /// <returns>False if there isn't enough space in the barn.</returns>
    async Task<bool> Collect(int index)
    {
        var award = Plane.award![index].FullAward;
        if (!await UserGlobal.EnsureEnoughStorageSpace(award, LocationType.Hydroplane))
            return false;
        await new Hydroplanes.GetItemsRequest { planeId = _planeId, slotIndex = index };
        DropSystem.Drop(award, _awardsList[index].GoodPosition, TooltipOverlayCanvas.Instance);
        ShowState();
        if (Plane.IsReadyToFly)
            Close();
        return true;
    }

    sealed class Storage : LocalStorage.LocalStorageData<ChestScreenHydro, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The times at which this screen was last opened for each plane, by the plane's index. Used by <see cref="IsNewAward"/>.</summary>
        public List<Timestamp> lastOpenTime = [];

        public Timestamp GetOpenTime(int index) => index < lastOpenTime.Count ? lastOpenTime[index] : Timestamp.Null;

        public void SetOpenTime(int index, Timestamp time)
        {
            while (lastOpenTime.Count <= index)
                lastOpenTime.Add(Timestamp.Null);
            lastOpenTime[index] = time;
        }
    }
}
