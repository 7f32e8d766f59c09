using Corvane.Events;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Asks the player how the tale continues. The answers are on a signpost; a yes costs something and brings more letters.</summary>
public sealed class TaleChoiceScreen : UIScreen<TaleChoiceScreen.ScreenResult?>, IScreenSetup<DefaultTaleActionData>, IPointerClick, IPreventPromoScreen
{
    static readonly Lkey BewareText = "You can't come back to this choice later. Leave it at that?";

    readonly Panel _container = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, 1080) } };
    readonly Inscription _words = new(1420);
    readonly TaleRewardTooltip _rewardToolTip = new();
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("meylin"), 860);
    readonly Panel _speech = new();
    readonly AnswerSignpost _signpost = new();

    /// <summary>The signpost, and the button that repeats the scenario. Hidden when the player has answered.</summary>
    readonly Panel _waitAnswerObjects = new();

    DefaultTaleActionData _actionData = null!;
    Tween? _progress;

    /// <summary>How many letters of the tale's inscription the player will have after answering no.</summary>
    float _lettersAfterNo;

    /// <summary>Whether the player has clicked since the current text appeared.</summary>
    bool _isTap;

    public TaleChoiceScreen()
    {
        // The background shows the place in the world that the question is about.
        fade = BlurredWorld();
        _words.RewardClicked = index => _rewardToolTip.ShowIfMissing(_words, index);
        yesButton.Clicked = () => CheckYes().Forget();
        cancelButton.Clicked = () => CheckCancel().Forget();
        replayButton = new BlockButton(Tone.Milk)
        {
            Glyph = "undo",
            FontSize = 30,
            Clicked = () => ShowAnswer(ScreenResult.Replay).Forget()
        }.Localized(GlobalKeys.Repeat);
        _waitAnswerObjects.Add(_signpost.At(524, 250), replayButton.Sized(196, 72).In(Anchor.BottomLeft, new(430, 0, 0, 48)));
        _container.Add(
            _characterImage.OnFoot(206, 1350),
            _speech.At(36, 360),
            _waitAnswerObjects.In(Anchor.Fill),
            _words.In(Anchor.Top, new(0, 30, 0, 0)),
            _rewardToolTip);
        Children = [fade, new Image { Color = Color.Hex(0x1B2658).Fade(.42f) }.In(Anchor.Fill), _container];
    }

    public enum ScreenResult
    {
        Replay = 0,
        Yes = 1,
        Cancel = 2,
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    /// <inheritdoc cref="AnswerSignpost.Answers"/>
    public Panel Signpost => _signpost.Answers;

    public BlockButton yesButton => _signpost.YesButton;

    public BlockButton cancelButton => _signpost.CancelButton;

    public BlockButton replayButton { get; }

    public async Task Setup(DefaultTaleActionData data)
    {
        _actionData = data;
        _rewardToolTip.Close();
        _signpost.SetData(data);
        _words.SetTale(data.owner);
        SetCurrentProgress();
        Say(data.mainBubble);
        SetAnswerState(true);
        _characterImage.Object.Active = data.choiceData!.character != null;
        if (data.choiceData.character is { } person)
            _characterImage.Person = await App.Assets.LoadAsync<Sprite>(person.full.guid);
    }

    /// <summary>Continues with the next text. Called for clicks anywhere.</summary>
    public void OnPointerClick(PointerEvent e) => _isTap = true;

    /// <summary>Shows how many letters the player will have after answering no, and how many after answering yes.</summary>
    public Tween SetCurrentProgress()
    {
        _lettersAfterNo = GameSceneTales.Get()!.CurrentRewardAmount + _actionData.RewardAmount;
        return SetProgress(_lettersAfterNo + _actionData.ChoiceReward.amount, duration: .3f);
    }

    /// <summary>Animates the letters that the player would have after answering yes. Never shows fewer than after answering no.</summary>
    /// <param name="predict">The number of letters after answering yes.</param>
    /// <param name="startValue">The share of these letters with which the animation starts, from 0 to 1. The tutorial begins with the current letters.</param>
    public Tween SetProgress(float predict, float duration, bool loop = false, float startValue = 0)
    {
        _progress?.Kill();
        _progress = this.Animate(startValue, 1, duration, ShowShare, Ease.Linear).InRealTime();
        return loop ? _progress.Repeat() : _progress;

        void ShowShare(float share) => _words.Show(_lettersAfterNo, MathF.Max(_lettersAfterNo, predict * share));
    }

    protected internal override RenderTarget CaptureWorld() => App.Graphics.Capture(withUI: false);

    protected internal override Task OnClose()
    {
        _progress?.Kill();
        return base.OnClose();
    }

    protected override void Arrange() => _container.Object.Scale = new(FitWidth(1920));

    void Say(Lkey text)
    {
        _speech.Object.DestroyChildren();
        var words = ((LString)text).ToSpeech(410, 34);
        words.TailFrom = new(.4f, 0);
        words.TailLength = 34;
        _speech.Add(words.In(Anchor.TopLeft));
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
        // "No" is the main button (Ok), and also the answer if the message box is closed.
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
}
