using Corvane.Events;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Asks the player how the tale continues. A yes costs something and brings more letters of the tale's inscription than a no.</summary>
/// <remarks>The result is null if the player has left the question without an answer, for example to get missing items.</remarks>
public sealed class TaleChoiceScreen : UIScreen<TaleChoiceScreen.ScreenResult?>, IScreenSetup<DefaultTaleActionData>, IPointerClick, IPreventPromoScreen
{
    static readonly Lkey BewareText = "You can't come back to this choice later. Leave it at that?";

    readonly Inscription _inscription = new(1420);
    readonly TaleRewardTooltip _rewardToolTip = new();

    /// <summary>The character who asks. If a character's picture can't be loaded, the previous one stays visible, at first that of Meylin.</summary>
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("meylin"), 860);

    readonly Panel _speech = new();

    readonly AnswerSignpost _signpost = new();

    /// <summary>The signpost, and the button that repeats the scenario. Hidden when the player has answered.</summary>
    readonly Panel _waitAnswerObjects = new();

    DefaultTaleActionData _actionData = null!;
    Tween? _progress;

    /// <summary>Whether the player has clicked since <see cref="AnyTap"/> began to wait.</summary>
    bool _isTap;

    public TaleChoiceScreen()
    {
        // The size of the scene with the character and the signpost. Narrow windows show it smaller.
        const float Width = 1920, Height = 1080;
        _inscription.RewardClicked = index => _rewardToolTip.ShowIfMissing(_inscription, index);
        // A second click does no harm, because the first one hides the buttons or opens something in front of them.
        yesButton.Clicked = () => CheckYes().Forget();
        cancelButton.Clicked = () => CheckCancel().Forget();
        replayButton = new BlockButton(Tone.Milk) { Glyph = "undo", FontSize = 30, Clicked = () => ShowAnswer(ScreenResult.Replay).Forget() };
        _waitAnswerObjects.Add(_signpost.At(524, 250), replayButton.Localized(GlobalKeys.Repeat).Sized(196, 72).In(Anchor.BottomLeft, new(430, 0, 0, 48)));
        var scene = new Panel
        {
            With = [new WindowFit(Width)],
            Children =
            [
                _characterImage.OnFoot(206, 1350),
                _speech.At(36, 360),
                _waitAnswerObjects.In(Anchor.Fill),
                _inscription.In(Anchor.Top, new(0, 30, 0, 0)),
                _rewardToolTip
            ]
        };
        // The blurred background shows the place in the world that the question is about.
        fade = BlurredWorld();
        Children = [fade, new Image { Color = Color.Hex(0x1B2658).Fade(.42f) }.In(Anchor.Fill), scene.Sized(Width, Height).On(Anchor.Center)];
    }

    public enum ScreenResult
    {
        /// <summary>The player wants to see the scenario again, and then the question.</summary>
        Replay = 0,

        Yes = 1,

        /// <summary>The answer is no.</summary>
        Cancel = 2,
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    /// <inheritdoc cref="AnswerSignpost.Answers"/>
    public Panel Signpost => _signpost.Answers;

    public BlockButton yesButton => _signpost.YesButton;
    public BlockButton cancelButton => _signpost.CancelButton;
    public BlockButton replayButton { get; }

    /// <summary>How many letters of the inscription the player will have after answering no.</summary>
    int LettersAfterNo => GameSceneTales.Get()!.CurrentRewardAmount + _actionData.RewardAmount;

    public async Task Setup(DefaultTaleActionData data)
    {
        _actionData = data;
        _rewardToolTip.Close();
        _signpost.SetData(data);
        _inscription.SetTale(data.owner);
        SetCurrentProgress();
        Say(data.mainBubble);
        SetAnswerState(true);
        _characterImage.Object.Active = data.choiceData!.character != null;
        if (data.choiceData.character is { } person)
            _characterImage.Person = await App.Assets.LoadAsync<Sprite>(person.full.guid);
    }

    /// <summary>Continues with the next text. Called for clicks anywhere.</summary>
    public void OnPointerClick(PointerEvent e) => _isTap = true;

    /// <summary>Shows what the answers bring: the letters that the player will have after a no and, in another colour, those that a yes adds.</summary>
    public Tween SetCurrentProgress() => SetProgress(LettersAfterNo + _actionData.ChoiceReward.amount, duration: .3f);

    /// <summary>Shows another number of letters in the colour of those that a yes adds. The tutorial lights up the whole inscription in this way.</summary>
    /// <param name="predict">The number of letters that shine at the end.</param>
    /// <param name="startValue">How much of <paramref name="predict"/> shines at the start, from 0 to 1.</param>
    public Tween SetProgress(float predict, float duration, bool loop = false, float startValue = 0)
    {
        int afterNo = LettersAfterNo;
        _progress?.Kill();
        _progress = this.Animate(predict * startValue, predict, duration, ShowLetters, Ease.Linear).InRealTime();
        return loop ? _progress.Repeat() : _progress;

        void ShowLetters(float afterYes) => _inscription.Show(afterNo, MathF.Max(afterNo, afterYes));
    }

    protected internal override RenderTarget CaptureWorld() => App.Graphics.Capture(withUI: false);

    protected internal override Task OnClose()
    {
        _progress?.Kill();
        return base.OnClose();
    }

    /// <summary>Answers yes if the player can pay for both the answer and the action. Offers missing items first.</summary>
    async Task CheckYes()
    {
        bool canPay = await UserGlobal.EnsureEnough(_actionData.choiceData!.cost.Add([_actionData.Cost]), LocationType.Tale);
        if (canPay)
            await ShowAnswer(ScreenResult.Yes);
    }

    async Task CheckCancel()
    {
        await TalesChoiceTutorial.Start();
        bool isConfirmed = await MessageBoxPopup.ShowWarning(BewareText, GlobalKeys.Yes);
        if (isConfirmed)
            await ShowAnswer(ScreenResult.Cancel);
    }

    /// <summary>Closes the screen with the player's answer. After a yes, the character says two more texts first.</summary>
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

    void SetAnswerState(bool isAsking) => _waitAnswerObjects.Object.Active = isAsking;

    void Say(Lkey text)
    {
        var words = ((LString)text).ToSpeech(410, 34);
        words.TailFrom = new(.4f, 0);
        words.TailLength = 34;
        _speech.Refill(words.In(Anchor.TopLeft));
    }

    /// <summary>Waits until the player clicks anywhere, or until the time is over.</summary>
    async Task AnyTap(Duration wait)
    {
        _isTap = false;
        double end = App.Clock.Now + wait.value;
        await Await.While(() => !_isTap && App.Clock.Now < end && !IsDestroyed);
    }
}
