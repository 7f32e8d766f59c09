using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The card of a season's task. A click shows what the task still needs. A long press takes the player to the place where it can be done.</summary>
public sealed class SeasonPassQuestView : UIComponent, IDataView<SeasonPassQuestView.Data?>
{
    const float Width = 274, Height = 230;

    /// <summary>How far the clothes pegs that hold the card extend above it.</summary>
    const float Pegs = 30;

    /// <summary>The distance from the top of the card to the centre of the picture.</summary>
    const float PictureY = 64;

    /// <summary>How long a card takes to appear or to fall, in seconds.</summary>
    const float MoveTime = .4f;

    static readonly Lkey<LString, LString> WithItem = "[0]: [1]";

    readonly ShapeImage _card = new();
    readonly Image _questImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Image _point = Icons.Image("seasonPoint", 92);
    readonly Label _reward = Lettering.Outlined("", 36), _text = Lettering.Plain("", 25).Centred(1.05f, smallest: 18);
    readonly Bar _progressBar = new(Tone.Leaf, 34);
    readonly UIComponent _completedRoot = Badge.Check(25);
    readonly Panel _body;
    readonly CanvasGroup _group = new();

    public SeasonPassQuestView()
    {
        Rect.Size = new(Width, Height + Pegs);
        _body = new Panel
        {
            With = [_card, _group, new Taps(this)],
            Children =
            [
                _questImage.Sized(118, 118),
                _point.On(Anchor.TopLeft, 196, 56),
                _reward.On(Anchor.TopLeft, 196, 88),
                _text.Sized(Width - 24, 58),
                _progressBar.Sized(Width - 40, 34).On(Anchor.Bottom, y: 30),
                _completedRoot.On(Anchor.TopRight, 8, 10)
            ]
        }.Sized(Width, Height).In(Anchor.TopLeft, new(0, Pegs, 0, 0));
        Children = [Peg().On(Anchor.TopLeft, 40, 23), Peg().On(Anchor.TopRight, 40, 23), _body];

        static ShapeImage Peg() => new BlockShape(Palette.Wood, 5, 3).Drawn().Sized(16, 46);
    }

    public enum Type
    {
        Daily = 0,
        LongTermActive = 1,

        /// <summary>The task is finished, and the player has got its points.</summary>
        LongTermCompleted = 2,
    }

    public Data? data { get; private set; }

    /// <summary>Whether the card is hidden because there is no task to show.</summary>
    public bool IsEmpty => data == null;

    /// <summary>The part of the view that receives clicks.</summary>
    public UIRect Card => _body.Rect;

    public void SetData(Data? data)
    {
        this.data = data;
        _body.Object.Active = !IsEmpty;
        // Undoes earlier animations, because lists use their cards again.
        _body.Rect.Shift = default;
        _body.Object.Scale = Vector3.One;
        _group.Alpha = 1;
        if (data == null)
            return;
        var quest = data.questData;
        var item = data.GetItem();
        _questImage.Sprite = item?.icon.GetSprite() ?? App.Assets.Get<Sprite>(QuestPicture.GetIcon(quest.elements.FirstOrDefault()));
        _text.Localized(data.type == Type.Daily && item != null ? WithItem[quest.caption, item.caption] : quest.caption);
        bool isOver = data.type == Type.LongTermCompleted;
        foreach (var part in (UIComponent[])[_point, _reward, _progressBar])
            part.Object.Active = !isOver;
        _completedRoot.Object.Active = isOver || data.CanComplete;
        if (isOver)
            ShowCompleted();
        else
            ShowRunning(data);
    }

    public Task AnimateNew() => IsEmpty ? Task.CompletedTask : _body.Animate(0, 1, MoveTime, time =>
    {
        _body.Rect.Shift = new(0, 90 * (1 - time));
        _body.Object.Scale = new(.8f + .2f * time);
    }, Ease.OutBack).InRealTime().Ended;

    /// <summary>Animates how the points of a finished task fly to the progress bar and how the card falls.</summary>
    /// <param name="fakeAwards">
    /// The task's points, which the counters leave out until they fly. If the animation ends early, the caller must dispose them.
    /// </param>
    public async Task AnimateComplete(FakeStack fakeAwards)
    {
        if (data is not { CanComplete: true })
            return;
        await DropSystem.GetPunchTween(_body.Object).Ended;
        if (IsDestroyed || Profile.current == null)
            return;
        OnDropReward(fakeAwards);
        await _body.Animate(0, 1, MoveTime, time =>
        {
            _body.Rect.Shift = new(0, -120 * time);
            _group.Alpha = 1 - time;
        }, Ease.InQuad).InRealTime().Ended;
        _body.Alive()?.Object.Active = false;
    }

    /// <summary>Lets the task's points fly to the progress bar.</summary>
    void OnDropReward(FakeStack fakeAwards)
    {
        fakeAwards.Dispose();
        if (data != null && Object.GetAbove<SeasonPassScreen>() is { } screen)
            DropSystem.Drop(data.GetAwards(), _point.Rect.ScreenAt(.5f, .5f), screen, skipWaiting: true);
    }

    /// <summary>Takes the player to the place where the task can be done.</summary>
    public Task ShowBuilding() => data?.questProgress is { CanComplete: false } quest ? QuestGuide.Show(quest) : Task.CompletedTask;

    /// <summary>Shows a finished task in grey, without points and progress.</summary>
    void ShowCompleted()
    {
        _card.Shape = new BlockShape(Tone.Off, 24, 7);
        _questImage.On(Anchor.Top, y: PictureY);
        _questImage.Color = Color.White.Fade(.55f);
        _text.On(Anchor.Top, y: 172);
        _text.Color = Tone.Off.Ink;
    }

    void ShowRunning(Data data)
    {
        _card.Shape = new BlockShape(Palette.Card, 24, 7) { Ring = data.CanComplete ? Tone.Leaf.Face : null };
        _questImage.On(Anchor.TopLeft, 88, PictureY);
        _questImage.Color = Color.White;
        _text.On(Anchor.Top, y: 152);
        _text.Color = Palette.Cocoa;
        _reward.Text = $"+{data.GetAwards().Sum(award => award.amount)}";
        if (data.questProgress is not { } progress)
            return;
        float target = progress.GetTargetValue(), done = MathF.Min(progress.GetProgress(), target);
        _progressBar.Value = target > 0 ? done / target : 1;
        _progressBar.Text = $"{(int)done:N0}/{(int)target:N0}";
    }

    /// <summary>Handles taps on the card. If the pointer has moved, the player is scrolling, and the tap is ignored.</summary>
    sealed class Taps(SeasonPassQuestView view) : LongTapHandler
    {
        /// <summary>Whether the pointer has moved. Set only while the base class calls one of the methods below.</summary>
        bool _moves;

        /// <summary>Handles the release of the pointer. Also called when the player starts to scroll.</summary>
        public override void OnPointerUp(PointerEvent e)
        {
            _moves = e.Dragged != null && Vector2.Distance(e.Position, e.PressPosition) > App.Pointers.DragThreshold;
            base.OnPointerUp(e);
            _moves = false;
        }

        protected override void HandleShortTap()
        {
            if (!_moves)
                view.Object.GetAbove<SeasonPassTasksTab>()?.ShowTooltip(view);
        }

        protected override void HandleLongTap()
        {
            if (!_moves)
                view.ShowBuilding().Forget();
        }
    }

    /// <param name="questProgress">The player's progress. Null only for <see cref="Type.LongTermCompleted"/>.</param>
    /// <param name="questState">The state of a daily task. Null for long-term tasks.</param>
    public sealed record Data(Type type, QuestProgress? questProgress, QuestBaseData questData, SeasonPassDailyQuests.QuestState? questState = null)
    {
        public bool CanComplete => questProgress != null && (questState is { ready: true } || questProgress.CanComplete);

        /// <summary>The index of a daily task's card in the row.</summary>
        public int Index => questState?.index ?? 0;

        /// <summary>Creates the data of a daily task. Returns null if the player has already received its points, because it is then gone.</summary>
        public static Data? CreateDaily(SeasonPassDailyQuests.QuestState state) =>
            Quests.InstanceReadonly.GetProgress(state.id) is { } quest ? new(Type.Daily, quest, quest.data, state) : null;

        public static Data CreateLongTermActive(QuestProgress quest) => new(Type.LongTermActive, quest, quest.data);

        public static Data CreateLongTermCompleted(QuestBaseData quest) => new(Type.LongTermCompleted, null, quest);

        public ItemStack[] GetAwards() => [.. questData.GetAwards(questProgress)];

        public ItemData? GetItem() => Corvane.Events.GameSceneSeasonPass.GetQuestItem(questData, questProgress);
    }
}
