using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>Opens a chest of the bureau. Shows the decoration in it, and the compensation if the player already has this decoration.</summary>
public sealed class ArchitectureBureauAwardScreen : UIScreen, IRewardScreen, IScreenSetup<ArchitectureBureauAwardScreen.Data>, IPreventPromoScreen
{
    /// <summary>The positions of the parts above the centre of the screen, in UI units. The compensation takes the place of the opened chest.</summary>
    const float NameY = 444, SheetY = 104, RarityY = -172, CompensationY = -318, OpenedChestY = -330;

    const float SheetSize = 560;

    /// <summary>The size of the opened chest, relative to the closed one.</summary>
    const float OpenedScale = .55f;

    static readonly Color RayColor = Color.Hex(0xFFF1C4, .5f);

    static readonly Lkey TapToOpen = "Click to open";
    static readonly Lkey TapToContinue = "Click to continue";
    static readonly Lkey Duplicate = "You have it already. Take this instead:";

    readonly Image _rays = Icons.Image("fx-rays", 2200), _folder = Icons.Image("woodenCase", 420);

    /// <summary>The drawing that unrolls behind the decoration.</summary>
    readonly ShapeImage _sheet = new() { TakesPointers = false, Object = { Angles = new(0, 0, 2) } };
    readonly UIPrefabView _decorImage = new();
    readonly Ribbon _decorName = new("", Tone.Berry, 56, 560);
    readonly SurpriseDecorRarityLabel _rarityLabel = new();

    /// <summary>The compensation for a decoration that the player already has.</summary>
    readonly Column _compensation = new() { Gap = 14, Align = new(.5f) };
    readonly SimpleList _rewardsList = new()
    {
        prefab = () => new ItemStackView(100, below: true),
        With =
        [
            new BlockShape(Palette.Card, 30, 8).Drawn(),
            new Row { Gap = 40, Align = new(.5f), Padding = new(36, 16, 36, 24), FitsWidth = true, FitsHeight = true }
        ]
    };
    readonly Label _hint = Lettering.Outlined("", 36);
    BureauAwardScreenState _state;
    Data _data;

    /// <summary>The animation that opens the chest, and later the one that shows the compensation.</summary>
    Tween? _motion;

    Tween? _rayRotation;

    public ArchitectureBureauAwardScreen()
    {
        _sheet.Add(_decorImage.Sized(SheetSize - 90, SheetSize - 90));
        _compensation.Add(Lettering.Outlined("", 34).Localized(Duplicate), _rewardsList);
        // Keeps the counters, which appear when rewards fly to them, from covering the name of the decoration.
        var nameArea = new Panel { With = [new KeptClear()] };
        fade = BlurredWorld();
        Children =
        [
            nameArea.Sized(760, 110).On(Anchor.Center, y: NameY),
            fade,
            new Image { Color = Palette.Dim.Fade(.45f), TakesPointers = false }.In(Anchor.Fill),
            _rays,
            _sheet.Sized(SheetSize, SheetSize).On(Anchor.Center, y: SheetY),
            _rarityLabel.On(Anchor.Center, y: RarityY),
            _decorName.On(Anchor.Center, y: NameY),
            _folder,
            _compensation.On(Anchor.Center, y: CompensationY),
            _hint.In(Anchor.Bottom, new(0, 0, 0, 44))
        ];
    }

    /// <summary>The steps of the screen. They end with ShownDecor if the decoration is new, and with ShownRewards if it is a duplicate.</summary>
    enum BureauAwardScreenState
    {
        /// <summary>The chest is closed.</summary>
        Idle = 0,

        /// <summary>The chest opens, and the decoration appears.</summary>
        OpenFolder = 1,

        /// <summary>A tutorial explains that the player already has the decoration. Skipped after the first time.</summary>
        ShowDuplicate = 2,

        /// <summary>The new decoration is visible. The next click closes the screen.</summary>
        ShownDecor = 3,

        /// <summary>The compensation for the duplicate appears. Afterwards, the next click closes the screen.</summary>
        ShownRewards = 4,
    }

    /// <summary>The contents of a chest.</summary>
    /// <param name="duplicate">Whether the player already has the decoration.</param>
    /// <param name="rewardFakeStack">The items that come with the decoration, or compensate the player for it. The counters don't include them yet.</param>
    public readonly record struct Data(SurpriseDecorChest chest, CitySurpriseDecorSlotData decorData, bool duplicate, FakeStack rewardFakeStack);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public async Task Setup(Data data)
    {
        _data = data;
        _state = BureauAwardScreenState.Idle;
        // The drawing shows the model, which must be loaded by then.
        await App.Assets.LoadAsync<Model>(data.decorData.uiView.guid);
        _folder.Sprite = data.chest.icon.GetSprite();
        _sheet.Shape = new BlueprintShape(data.decorData.uiView.guid);
        _decorImage.Set(data.decorData.uiView);
        _decorName.Localized(data.decorData.caption);
        _rarityLabel.UpdateView(data.decorData.rarity);
        _rewardsList.SetData(data.rewardFakeStack.items);
        _hint.Localized(TapToOpen);
        ShowProgress(0);
        bool isGold = data.chest.cost.itemId == ArchitectureBureauData.Instance.goldCompass.itemId;
        (isGold ? SoundConfig.C.openBureauChestGold : SoundConfig.C.openBureauChestDefault)?.PlayOnceInUI();
    }

    /// <summary>Handles a click anywhere: opens the chest, then skips the animations, and finally closes the screen.</summary>
    public override void OutsideClick()
    {
        if (_state == BureauAwardScreenState.Idle)
            OpenFolder();
        else if (_motion is { IsRunning: true })
            _motion.Complete();
        // The tutorial about duplicates handles the clicks itself.
        else if (_state != BureauAwardScreenState.ShowDuplicate)
            base.OutsideClick();
    }

    /// <summary>Shows the compensation for a duplicate. Called during the tutorial about it, and again afterwards. Only the first call has an effect.</summary>
    public void ShowRewards()
    {
        if (_state != BureauAwardScreenState.ShowDuplicate)
            return;
        _state = BureauAwardScreenState.ShownRewards;
        SoundConfig.C.dropDuplicateSurpriseDecor?.PlayOnceInUI();
        _motion = this.Animate(0, 1, .6f, progress => ShowProgress(1, progress), Ease.Linear).InRealTime().After(.4f)
            .OnEnd(_ => _hint.Localized(TapToContinue));
    }

    protected override Task PlayOpenAnim()
    {
        _rayRotation = this.Animate(0, 360, 20, angle => _rays.Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
        _folder.Pop();
        return base.PlayOpenAnim();
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        _rayRotation?.Kill();
        _motion?.Kill();
    }

    void OpenFolder()
    {
        _state = BureauAwardScreenState.OpenFolder;
        _hint.Localized(null);
        _folder.Sprite = _data.chest.openedView.GetSprite();
        bool isGorgeous = _data.decorData.rarity == CitySurpriseDecorSlotData.Rarity.Gorgeous;
        (isGorgeous ? SoundConfig.C.showSurpriseDecorGorgeous : SoundConfig.C.showSurpriseDecorDefault)?.PlayOnceInUI();
        _motion = this.Animate(0, 1, .8f, progress => ShowProgress(progress), Ease.Linear).InRealTime().OnEnd(_ => OnFinishOpenFolder());
    }

    void OnFinishOpenFolder()
    {
        if (_data.duplicate)
        {
            ShowDuplicate().Forget();
            return;
        }
        _state = BureauAwardScreenState.ShownDecor;
        _hint.Localized(TapToContinue);
    }

    async Task ShowDuplicate()
    {
        _state = BureauAwardScreenState.ShowDuplicate;
        await DuplicateSurpriseDecorTutorial.Start(this);
        ShowRewards();
    }

    /// <summary>Shows a moment of the two animations.</summary>
    /// <param name="opening">The progress of the first one, from 0 to 1. The chest moves down, a drawing unrolls, and the decoration appears on it.</param>
    /// <param name="compensation">The progress of the second one, from 0 to 1. The compensation for a duplicate takes the place of the chest.</param>
    void ShowProgress(float opening, float compensation = 0)
    {
        float down = Part(opening, 0, .35f), unrolled = Part(opening, .2f, .65f), visible = Part(opening, .6f, 1);
        _folder.Rect.Position = new(0, OpenedChestY * down);
        _folder.Rect.Shift = new(0, 60 * MathF.Sin(down * MathF.PI));
        _folder.Object.Scale = new(float.Lerp(1, OpenedScale, down) * (1 - compensation));
        _sheet.Object.Active = unrolled > 0;
        _sheet.Object.Scale = new(unrolled, .3f + .7f * unrolled, 1);
        _decorImage.Object.Scale = new(MathF.Max(visible, .001f));
        _decorImage.Object.Active = visible > 0;
        _decorName.Object.Scale = new(visible, 1, 1);
        _rays.Color = RayColor.Fade(visible);
        _rarityLabel.Object.Scale = new(visible * (1 - compensation), 1, 1);
        _compensation.Object.Active = compensation > 0;
        _compensation.Object.Scale = new(compensation);
    }

    /// <summary>Returns the progress of a movement that takes only a part of the animation, for example from .2 to .65.</summary>
    static float Part(float progress, float from, float to) => Math.Clamp((progress - from) / (to - from), 0, 1);
}
