using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;
using Corvane.Tutorials;

namespace Corvane.Gui.Trade;

/// <summary>Opens a chest of the bureau. Shows the decoration in it, and the compensation if the player already has this decoration.</summary>
public sealed class ArchitectureBureauAwardScreen : UIScreen, IRewardScreen, IScreenSetup<ArchitectureBureauAwardScreen.Data>, IPreventPromoScreen
{
    const float SheetSize = 560;

    /// <summary>The height of the decoration's name above the centre of the screen, in UI units.</summary>
    const float NameHeight = 444;

    /// <summary>The size of the opened chest at the lower edge, relative to the closed one.</summary>
    const float OpenedScale = .55f;

    /// <summary>The colour of the rays behind the decoration.</summary>
    static readonly Color Light = Color.Hex(0xFFF1C4, .5f);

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
    readonly Column _duplicate = new() { Gap = 14, Align = new(.5f) };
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
    Tween? _motion, _turn;

    public ArchitectureBureauAwardScreen()
    {
        _sheet.Add(_decorImage.Sized(SheetSize - 90, SheetSize - 90));
        _duplicate.Add(Lettering.Outlined("", 34).Localized(Duplicate), _rewardsList);
        // Keeps the counters, which appear when rewards fly to them, from covering the name of the decoration.
        var nameArea = new Panel { With = [new KeptClear()] };
        fade = BlurredWorld();
        Children =
        [
            nameArea.Sized(760, 110).On(Anchor.Center, y: NameHeight),
            fade,
            new Image { Color = Palette.Dim.Fade(.45f), TakesPointers = false }.In(Anchor.Fill),
            _rays,
            _sheet.Sized(SheetSize, SheetSize).On(Anchor.Center, y: 104),
            _rarityLabel.On(Anchor.Center, y: -172),
            _decorName.On(Anchor.Center, y: NameHeight),
            _folder,
            _duplicate.On(Anchor.Center, y: -318),
            _hint.In(Anchor.Bottom, new(0, 0, 0, 44))
        ];
    }

    enum BureauAwardScreenState
    {
        /// <summary>The chest is closed.</summary>
        Idle = 0,

        OpenFolder = 1,

        /// <summary>The player already has the decoration. The tutorial about duplicates then calls <see cref="ShowRewards"/>.</summary>
        ShowDuplicate = 2,

        ShownDecor = 3,
        ShownRewards = 4,

        /// <summary>The compensation for the decoration is appearing.</summary>
        ShowingRewards = 5,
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
        await App.Assets.LoadAsync<Model>(data.decorData.uiView.guid);
        _folder.Sprite = data.chest.icon.GetSprite();
        _sheet.Shape = new BlueprintShape(data.decorData.uiView.guid);
        _decorImage.Set(data.decorData.uiView);
        _decorName.Localized(data.decorData.caption);
        _rarityLabel.UpdateView(data.decorData.rarity);
        _rewardsList.SetData(data.rewardFakeStack.items);
        _hint.Localized(TapToOpen);
        SetOpened(0);
        SetCompensation(0);
        bool isGold = data.chest.cost.itemId == ArchitectureBureauData.Instance.goldCompass.itemId;
        (isGold ? SoundConfig.C.openBureauChestGold : SoundConfig.C.openBureauChestDefault)?.PlayOnceInUI();
    }

    /// <summary>Handles a click anywhere: opens the chest, then skips the animations, and finally closes the screen.</summary>
    public override void OutsideClick()
    {
        switch (_state)
        {
            case BureauAwardScreenState.Idle:
                OpenFolder();
                break;
            case BureauAwardScreenState.OpenFolder or BureauAwardScreenState.ShowDuplicate or BureauAwardScreenState.ShowingRewards:
                _motion?.Complete();
                break;
            default:
                base.OutsideClick();
                break;
        }
    }

    /// <summary>Shows the compensation for a decoration that the player already has. Only the first call has an effect.</summary>
    public void ShowRewards()
    {
        if (_state != BureauAwardScreenState.ShowDuplicate)
            return;
        _state = BureauAwardScreenState.ShowingRewards;
        SoundConfig.C.dropDuplicateSurpriseDecor?.PlayOnceInUI();
        _motion = this.Animate(0, 1, .6f, SetCompensation, Ease.Linear).InRealTime().After(.4f).OnEnd(_ => Finish(BureauAwardScreenState.ShownRewards));
    }

    protected override Task PlayOpenAnim()
    {
        _turn = this.Animate(0, 360, 20, angle => _rays.Object.Angles = new(0, 0, angle), Ease.Linear).InRealTime().Repeat();
        _folder.Pop();
        return base.PlayOpenAnim();
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        _turn?.Kill();
        _motion?.Kill();
    }

    void OpenFolder()
    {
        _state = BureauAwardScreenState.OpenFolder;
        _hint.Localized(null);
        _folder.Sprite = _data.chest.openedView.GetSprite();
        bool isGorgeous = _data.decorData.rarity == CitySurpriseDecorSlotData.Rarity.Gorgeous;
        (isGorgeous ? SoundConfig.C.showSurpriseDecorGorgeous : SoundConfig.C.showSurpriseDecorDefault)?.PlayOnceInUI();
        _motion = this.Animate(0, 1, .8f, SetOpened, Ease.Linear).InRealTime().OnEnd(_ => OnFinishOpenFolder());
    }

    void OnFinishOpenFolder()
    {
        if (_state != BureauAwardScreenState.OpenFolder)
            return;
        if (!_data.duplicate)
        {
            Finish(BureauAwardScreenState.ShownDecor);
            return;
        }
        _state = BureauAwardScreenState.ShowDuplicate;
        DuplicateSurpriseDecorTutorial.Start(this).Forget();
    }

    void Finish(BureauAwardScreenState state)
    {
        _state = state;
        _hint.Localized(TapToContinue);
    }

    /// <summary>Sets the state of the animation that opens the chest, from 0 to 1. A drawing unrolls, and the decoration appears on it.</summary>
    void SetOpened(float progress)
    {
        float down = Part(progress, 0, .35f), unroll = Part(progress, .2f, .65f), real = Part(progress, .6f, 1);
        _folder.Rect.Position = new(0, -330 * down);
        _folder.Rect.Shift = new(0, 60 * MathF.Sin(down * MathF.PI));
        _folder.Object.Scale = new(float.Lerp(1, OpenedScale, down));
        _sheet.Object.Active = unroll > 0;
        _sheet.Object.Scale = new(unroll, .3f + .7f * unroll, 1);
        _decorImage.Object.Scale = new(MathF.Max(real, .001f));
        _decorImage.Object.Active = real > 0;
        _decorName.Object.Scale = new(real, 1, 1);
        _rarityLabel.Object.Scale = new(real, 1, 1);
        _rays.Color = Light.Fade(real);
    }

    /// <summary>Sets the progress, from 0 to 1, of the animation that shows the compensation for a decoration which the player already has.</summary>
    void SetCompensation(float progress)
    {
        _duplicate.Object.Active = progress > 0;
        _duplicate.Object.Scale = new(MathF.Max(progress, .001f));
        if (progress <= 0)
            return;
        // Continues where the animation that opens the chest has ended.
        _folder.Object.Scale = new(OpenedScale * (1 - progress) + .001f);
        _rarityLabel.Object.Scale = new(1 - progress, 1, 1);
    }

    static float Part(float progress, float from, float to) => Math.Clamp((progress - from) / (to - from), 0, 1);
}
