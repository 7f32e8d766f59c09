using Corvane.Events;
using Corvane.Spending;
using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Gui.Story;

/// <summary>Asks the player how the tale continues. The answers are on a signpost; a yes costs something and brings more letters.</summary>
public sealed class TaleChoiceScreen : UIScreen<TaleChoiceScreen.ScreenResult?>, IScreenSetup<DefaultTaleActionData>, IPointerClick, IPreventPromoScreen
{
    static readonly Lkey BewareText = "You can't come back to this choice later. Leave it at that?";

    const float ScreenHeight = 1080, BoardWidth = 480, BoardHeight = 122;
    const float FillTime = .3f;

    readonly Panel _container = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, ScreenHeight) } };
    readonly Inscription _words = new(1420);
    readonly TaleRewardTooltip _rewardToolTip = new();
    readonly Figure _characterImage = new(App.Assets.Get<Sprite>("meylin"), 860);
    readonly Panel _speech = new();

    /// <summary>The signpost with both answers, and the button that repeats the scenario. Hidden when the player has answered.</summary>
    readonly Panel _waitAnswerObjects = new();

    readonly Panel _bonus = new();

    /// <summary>The price of answering yes, if it consists of several items.</summary>
    readonly SimpleList _cost = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 10, Align = new(.5f) }] };
    readonly Label _yesText = BoardText(), _cancelText = BoardText();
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
        _words.RewardClicked = OnClickReward;
        yesButton = new BlockButton(Tone.Leaf, radius: 26) { FontSize = 42, Clicked = () => CheckYes().Forget() };
        cancelButton = new BlockButton(Tone.Milk, radius: 26) { FontSize = 38, Clicked = () => CheckCancel().Forget() };
        replayButton = new BlockButton(Tone.Milk)
        {
            Glyph = "undo",
            FontSize = 30,
            Clicked = () => ShowAnswer(ScreenResult.Replay).Forget()
        }.Localized(GlobalKeys.Repeat);
        AddSignpost();
        _waitAnswerObjects.Add(replayButton.Sized(196, 72).In(Anchor.BottomLeft, new(430, 0, 0, 48)));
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
        ShowPrice(data.choiceData!.cost);
        var bonus = new Amount(data.ChoiceReward.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[data.ChoiceReward.amount]);
        _bonus.Object.DestroyChildren();
        _bonus.Add(new Pill(58, bonus) { Color = Tone.Honey.Light });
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
        _lettersAfterNo = GameSceneTales.Get()!.CurrentRewardAmount + _actionData.RewardAmount;
        return SetProgress(_lettersAfterNo + _actionData.ChoiceReward.amount, FillTime);
    }

    /// <summary>Animates the letters that the player would have after answering yes. Never shows fewer than after answering no.</summary>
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

    /// <summary>Adds a post with two boards. The upper one, for yes, points to the left, and the lower one to the right.</summary>
    void AddSignpost()
    {
        const float PostX = 960, PostWidth = 42, Overlap = 2;
        const float YesLeft = PostX + PostWidth + Overlap - BoardWidth, NoLeft = PostX + Overlap;
        var yes = new Column
        {
            Gap = 10,
            Align = new(.5f, 1),
            Children = [Board(_yesText, pointsLeft: true), yesButton.Sized(330, 100), _cost.Sized(400, 58), _bonus.Sized(400, 58)]
        };
        var no = new Column
        {
            Gap = 10,
            Children =
            [
                Board(_cancelText, pointsLeft: false),
                new Panel { Children = [cancelButton.Sized(260, 92).On(Anchor.Center, -32)] }.Sized(BoardWidth, 92)
            ]
        };
        _waitAnswerObjects.Add(
            new BlockShape(Palette.Sign, 14, 8).Drawn().At(PostX, 232, PostWidth, 476),
            yes.At(YesLeft, 270),
            no.At(NoLeft, 400),
            Signpost.At(YesLeft, 250, NoLeft + BoardWidth - YesLeft, 384));
    }

    static Label BoardText() => Lettering.Outlined("", 46, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Centred(1.05f);

    /// <summary>Creates a board of the signpost. Its text is a little away from the tip.</summary>
    static Panel Board(Label text, bool pointsLeft)
    {
        var board = new ArrowBoardShape(BoardHeight).Drawn();
        board.Object.Scale = new(pointsLeft ? -1 : 1, 1, 1);
        return new Panel
        {
            Children = [board.In(Anchor.Fill), text.Sized(BoardWidth - 110, 100).On(Anchor.Center, pointsLeft ? 16 : -16, 4)]
        }.Sized(BoardWidth, BoardHeight);
    }

    /// <summary>Shows what the answer yes costs. A single price fits on the button. Several are listed below it.</summary>
    void ShowPrice(ItemStack[] cost)
    {
        bool isSingle = cost.Length == 1;
        yesButton.Icon = isSingle ? cost[0].GetIcon() : null;
        yesButton.Price = isSingle ? $"{cost[0].amount}" : "";
        _cost.Object.Active = cost.Length > 1;
        _cost.SetData(cost.Length > 1 ? cost : []);
    }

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

    void OnClickReward(int index) => _rewardToolTip.ShowIfMissing(_words, index);
}
