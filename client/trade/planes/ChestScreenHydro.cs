using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>Shows the cargo of a plane in a chest. A click opens the chest; then clicks and drags over the items collect them.</summary>
public sealed class ChestScreenHydro : GoodsScreen, IScreenSetup<int>, IPointerClick, IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    static readonly Lkey CollectAwards = "Sweep to collect";

    readonly Figure _pilot = new(App.Assets.Get<Sprite>("ivy"), 1010);
    readonly CargoChest _chest = new();

    /// <summary>The board above the chest, with the name of the island from which the plane has come.</summary>
    readonly TitleBoard _board = new("", 56, 460);

    readonly Label _tapText = Lettering.Outlined("", 42);
    readonly RoundButton _closeButton;
    readonly CargoSweep _sweep;
    int _planeId;
    bool _chestOpened;

    public ChestScreenHydro()
    {
        _sweep = new(index => Cargo.At(index) is { done: false }, Collect);
        _closeButton = CreateCloseButton();
        var hint = new Row { Gap = 14, Align = new(.5f), Children = [Icons.Inline("handUp", 142), _tapText] };
        _chest.Add(_board.On(Anchor.Top, y: -200), hint.Sized(900, 100).On(Anchor.Bottom, y: -30));
        Body.Add(
            // Receives clicks and drags that begin beside the items.
            new TouchArea().In(Anchor.Fill),
            _pilot,
            _chest,
            Barn,
            _closeButton);
    }

    public override ScreenType screenType => ScreenType.ChestScreenHydro;

    public IReadOnlyList<HydroAwardStackView> Awards => _chest.Awards;

    protected override SoundData? openSound => SoundConfig.C.hydroplaneGetAwardEvent;

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![_planeId]!;

    /// <summary>All items that the plane has brought. Empty as soon as the player has collected the last one.</summary>
    Hydroplanes.AwardStack[] Cargo => Plane.award ?? [];

    /// <summary>Opens this screen, so that the player can collect the cargo of a plane. Completes when the screen closes.</summary>
    public static async Task Unload(int planeId)
    {
        // Keeps a waiting tutorial from starting now, because it would close the screen again.
        using (TutorialSystem.Lock())
            await ScreenController.Screen<ChestScreenHydro>().Show(planeId).WaitForClose();
        HydroplaneBuyPlaneTutorial.TryStart().Forget();
    }

    /// <summary>Returns whether the player hasn't opened this screen since the plane landed. Only then, the chest has its lid.</summary>
    /// <remarks>Ignores the time of the last visit if it is in the future, because the device's clock was wrong then.</remarks>
    public static bool IsNewAward(int planeId) =>
        Hydroplanes.InstanceReadonly.planes![planeId]!.finishTime > GameTime.CorrectPastTime(Storage.Player().GetOpenTime(planeId));

    public async Task Setup(int planeId)
    {
        _pilot.Person = await App.Assets.LoadAsync<Sprite>("ivyFigure");
        _planeId = planeId;
        _chestOpened = !IsNewAward(planeId);
        Storage.Player().SetOpenTime(planeId, Timestamp.Now);
        _sweep.Clear();
        _board.Localized(Plane.island!.caption);
        _chest.Show(Cargo);
        _chest.SetOpen(_chestOpened);
        ShowHint();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        // Another finger can click during a drag.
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

    /// <summary>Collects the item with this index in the cargo, after those that the player has touched before.</summary>
    public void OnAwardClick(int index) => _sweep.Add(index);

    protected override void Arrange()
    {
        // The pilot stands in the left part of the screen. Her legs are below the edge of the window.
        float pilotWidth = ScreenWidth * .29f;
        _pilot.OnFoot(ScreenWidth * .17f, 1390);
        // The chest is in the middle of the other part, and shrinks if its lid is too wide for that.
        float chestWidth = ScreenWidth - pilotWidth - 40;
        _chest.On(Anchor.Left, pilotWidth + chestWidth / 2, -100);
        _chest.Object.Scale = new(MathF.Min(1, chestWidth / CargoChest.LidWidth));
    }

    void Open()
    {
        _chestOpened = true;
        SoundConfig.C.hydroplaneOpenAwardChestEvent.PlayOnceInUI();
        _chest.PlayOpening();
        ShowHint();
    }

    void ShowHint()
    {
        _tapText.Localized(_chestOpened ? CollectAwards : GlobalKeys.TapToContinue);
        _closeButton.Object.Active = _chestOpened;
    }

    /// <summary>Collects one item. Closes the screen after the last one.</summary>
    /// <returns>False if there isn't enough space in the barn.</returns>
    async Task<bool> Collect(int index)
    {
        var award = Cargo[index].FullAward;
        bool hasSpace = await UserGlobal.EnsureEnoughStorageSpace(award, LocationType.Hydroplane);
        if (!hasSpace)
            return false;
        await new Hydroplanes.GetItemsRequest { planeId = _planeId, slotIndex = index };
        DropSystem.Drop(award, Awards[index].GoodPosition, TooltipOverlayCanvas.Instance);
        _chest.Show(Cargo);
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
