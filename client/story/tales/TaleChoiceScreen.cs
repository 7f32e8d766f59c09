using Corvane.Events;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Asks the player how the tale continues. The answers are on a signpost; a yes costs something and brings more letters.</summary>
public sealed class TaleChoiceScreen : UIScreen<TaleChoiceScreen.ScreenResult?>, IScreenSetup<DefaultTaleActionData>, IPointerClick, IPreventPromoScreen
{
    static readonly Lkey BewareText = "You can't come back to this choice later. Leave it at that?";

    const float BeamWidth = 1420, BoardWidth = 480, BoardHeight = 122;

    /// <summary>The time in which the letters for the answer yes light up, in seconds.</summary>
    const float FillTime = .3f;

    readonly Panel _container = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, 1080) } };
    readonly Inscription _words = new(BeamWidth);
    readonly TaleRewardTooltip _rewardToolTip = new();
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("meylin"), 860);
    readonly Panel _speech = new(), _waitAnswerObjects = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _bonus = new();
    readonly SimpleList _cost = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 10, Align = new(.5f) }] };
    readonly Label _yesText = BoardText(), _cancelText = BoardText();
    DefaultTaleActionData _actionData = null!;
    Tween? _progress;
    float _found;
    bool _isTap;

    public TaleChoiceScreen()
    {
        // The background shows the place in the world that the question is about.
        fade = BlurredWorld();
        _words.RewardClicked = OnClickReward;
        yesButton = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 42, Clicked = () => CheckYes().Forget() };
        cancelButton = new BlockButton(Tone.Milk, radius: 26) { FontSize = 38, Clicked = () => CheckCancel().Forget() };
        replayButton = new BlockButton(Tone.Milk)
        {
            Glyph = "undo",
            FontSize = 30,
            Clicked = () => ShowAnswer(ScreenResult.Replay).Forget()
        }.Localized(GlobalKeys.Repeat);
        _waitAnswerObjects.Add(
            new ShapeImage { Shape = new BlockShape(Palette.Sign, 14, 8), TakesPointers = false }.At(960, 232, 42, 476),
            Board(524, 270, isLeft: true),
            _yesText.Around(780, 327, BoardWidth - 110, 100),
            Board(962, 400, isLeft: false),
            _cancelText.Around(1186, 457, BoardWidth - 110, 100),
            yesButton.At(600, 406, 330, 100),
            _cost.Around(765, 540, 400, 58),
            _bonus.Around(765, 536),
            cancelButton.At(1040, 532, 260, 92),
            replayButton.At(430, 960, 196, 72),
            Signpost.At(524, 250, 918, 384));
        _container.Add(_characterImage.OnFoot(206, 1350), _speech.At(0, 0), _waitAnswerObjects, _words.At(250, 30), _rewardToolTip);
        Children = [fade, new Image { Color = Color.Hex(0x1B2658).Fade(.42f), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _container];
    }

    public enum ScreenResult
    {
        /// <summary>The player wants to see the scenario again before answering.</summary>
        Replay = 0,

        Yes = 1,
        Cancel = 2,
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    /// <summary>The area of the signpost with both answers, which tutorials highlight.</summary>
    public Panel Signpost { get; } = new();

    public BlockButton yesButton { get; }

    public BlockButton cancelButton { get; }

    public BlockButton replayButton { get; }

    public async Task Setup(DefaultTaleActionData data)
    {
        _actionData = data;
        _rewardToolTip.Close();
        _yesText.Localized(data.yesAnswer);
        _cancelText.Localized(data.cancelAnswer);
        yesButton.Localized(data.yesButton);
        cancelButton.Localized(data.cancelButton);
        // A single price fits on the button. Several are listed below it.
        ItemStack[] cost = data.choiceData!.cost;
        (yesButton.Icon, yesButton.Price) = cost is [var price] ? (price.GetIcon(), $"{price.amount}") : (null, "");
        _cost.SetData(cost.Length > 1 ? cost : []);
        _bonus.Around(765, cost.Length > 1 ? 614 : 536);
        _bonus.Object.DestroyChildren();
        _bonus.Add(
            new Pill(58, new Amount(data.ChoiceReward.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[data.ChoiceReward.amount])) { Color = Tone.Honey.Light }
                .Around(0, 0));
        _words.SetTale(data.owner);
        SetCurrentProgress();
        Say(data.mainBubble);
        SetAnswerState(true);
        _characterImage.Object.Active = data.choiceData.character != null;
        if (data.choiceData.character is { } person)
            _characterImage.Person = await App.Assets.LoadAsync<Sprite>(person.full.guid);
    }

    /// <summary>Continues with the next text. Called for clicks anywhere.</summary>
    public void OnPointerClick(PointerEvent e) => _isTap = true;

    /// <summary>Shows how many letters the player will have after answering no, and how many after answering yes.</summary>
    public Tween SetCurrentProgress()
    {
        _found = GameSceneTales.Get()!.CurrentRewardAmount + _actionData.RewardAmount;
        return SetProgress(_found + _actionData.ChoiceReward.amount, FillTime);
    }

    /// <summary>Animates the letters that the player would have after answering yes.</summary>
    /// <param name="predict">The number of these letters.</param>
    /// <param name="duration">The duration of the animation in seconds.</param>
    /// <param name="loop">Whether the animation repeats.</param>
    /// <param name="startValue">The share of these letters with which the animation starts, from 0 to 1.</param>
    public Tween SetProgress(float predict, float duration, bool loop = false, float startValue = 0)
    {
        _progress?.Kill();
        _progress = this.Animate(startValue, 1, duration, share => _words.Show(_found, MathF.Max(_found, predict * share)), Ease.Linear).InRealTime();
        return loop ? _progress.Repeat() : _progress;
    }

    protected internal override RenderTarget CaptureWorld() => App.Graphics.Capture(withUI: false);

    protected internal override Task OnClose()
    {
        _progress?.Kill();
        return base.OnClose();
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(1920));

    static Label BoardText()
    {
        var text = Lettering.Outlined("", 46, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Centred(1.05f);
        return text;
    }

    static ShapeImage Board(float x, float y, bool isLeft)
    {
        var board = new ShapeImage { Shape = new ArrowBoardShape(BoardHeight), TakesPointers = false };
        board.Object.Scale = new(isLeft ? -1 : 1, 1, 1);
        return board.Around(x + BoardWidth / 2, y + BoardHeight / 2, BoardWidth, BoardHeight);
    }

    void Say(Lkey text)
    {
        _speech.Object.DestroyChildren();
        var words = ((LString)text).ToSpeech(410, 34);
        (words.TailFrom, words.TailLength) = (new(.4f, 0), 34);
        _speech.Add(words.At(36, 360));
    }

    void SetAnswerState(bool isAsking)
    {
        _waitAnswerObjects.Object.Active = isAsking;
        foreach (var button in (BlockButton[])[yesButton, cancelButton, replayButton])
            button.Interactable = isAsking;
    }

    /// <summary>Answers yes if the player can pay for both the answer and the action. Offers missing items first.</summary>
    async Task CheckYes()
    {
        if (await UserGlobal.EnsureEnough(_actionData.choiceData!.cost.Add([_actionData.Cost]), LocationType.Tale))
            await ShowAnswer(ScreenResult.Yes);
    }

    /// <summary>Asks the player to confirm that the answer is no. The more visible button of the message box returns to the question.</summary>
    async Task CheckCancel()
    {
        await TalesChoiceTutorial.Start();
        var answer = MessageBoxPopup.Ask(new(BewareText)
        {
            mode = MessageBoxPopup.Mode.YesNo,
            okText = GlobalKeys.No,
            cancelText = GlobalKeys.Yes,
            dismissed = MessageBoxPopup.ButtonIds.Ok
        });
        if (await answer == MessageBoxPopup.ButtonIds.Cancel)
            await ShowAnswer(ScreenResult.Cancel);
    }

    async Task ShowAnswer(ScreenResult result)
    {
        SetAnswerState(false);
        if (result == ScreenResult.Yes)
        {
            Say(_actionData.answerTop);
            await AnyTap(_actionData.waitAfterAnswerTop);
            Say(_actionData.answerBottom);
            await AnyTap(_actionData.waitAfterAnswerBottom);
        }
        CloseWithResult(result);
    }

    async Task AnyTap(Duration wait)
    {
        _isTap = false;
        double end = App.Clock.Now + wait.value;
        while (!_isTap && App.Clock.Now < end && !IsDestroyed)
            await 0f;
    }

    void OnClickReward(int index)
    {
        if (Tales.InstanceReadonly.progress is { } progress && index >= progress.rewards)
            _rewardToolTip.Show(_words.RewardViews[index].Rect, progress.id, index);
    }
}
