using Corvane.Gui.Shell;
using Corvane.Gui.Story;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The card of a season's task. A click shows what the task still needs. A long press takes the player to the place where it can be done.</summary>
/// <remarks>SeasonPassQuestView.Data.cs describes the task that a card gets.</remarks>
public sealed partial class SeasonPassQuestView : UIComponent, IDataView<SeasonPassQuestView.Data?>
{
    const float Width = 274, Height = 230;

    /// <summary>How far the clothes pegs that hold the card extend above it.</summary>
    const float Pegs = 30;

    /// <summary>The distance from the top of the card to the centre of the picture.</summary>
    const float PictureY = 64;

    /// <summary>How long a card takes to appear or to fall, in seconds.</summary>
    const float MoveTime = .4f;

    static readonly Lkey<LString, LString> WithItem = "[0]: [1]";

    readonly ShapeImage _paper = new();
    readonly Image _questImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Image _pointIcon = Icons.Image("seasonPoint", 92);
    readonly Label _reward = Lettering.Outlined("", 36);
    readonly Label _text = Lettering.Plain("", 25).Centred(1.05f, smallest: 18);
    readonly Bar _progressBar = new(Tone.Leaf, 34);
    readonly UIComponent _completedRoot = Badge.Check(25);

    /// <summary>Everything except the pegs, which stay visible when the card falls, and when there is no task.</summary>
    readonly Panel _card;
    readonly CanvasGroup _fade = new();

    public SeasonPassQuestView()
    {
        Rect.Size = new(Width, Height + Pegs);
        _card = new Panel
        {
            With = [_paper, _fade, new Taps(this)],
            Children =
            [
                _questImage.Sized(118, 118),
                _pointIcon.On(Anchor.TopLeft, 196, 56),
                _reward.On(Anchor.TopLeft, 196, 88),
                _text.Sized(Width - 24, 58),
                _progressBar.Sized(Width - 40, 34).On(Anchor.Bottom, y: 30),
                _completedRoot.On(Anchor.TopRight, 8, 10)
            ]
        }.Sized(Width, Height).In(Anchor.TopLeft, new(0, Pegs, 0, 0));
        Children = [Peg().On(Anchor.TopLeft, 40, 23), Peg().On(Anchor.TopRight, 40, 23), _card];

        static ShapeImage Peg() => new BlockShape(Palette.Wood, 5, 3).Drawn().Sized(16, 46);
    }

    public Data? data { get; private set; }

    /// <summary>Whether the card is hidden because there is no task to show.</summary>
    public bool IsEmpty => data == null;

    /// <summary>The part of the view that receives clicks.</summary>
    public UIRect Card => _card.Rect;

    /// <summary>Shows a task, or hides the card if there is none.</summary>
    public void SetData(Data? data)
    {
        this.data = data;
        _card.Object.Active = !IsEmpty;
        // Undoes earlier animations, because lists use their cards again.
        _card.Rect.Shift = default;
        _card.Object.Scale = Vector3.One;
        _fade.Alpha = 1;
        if (data == null)
            return;
        var quest = data.questData;
        var item = data.GetItem();
        _questImage.Sprite = item?.icon.GetSprite() ?? App.Assets.Get<Sprite>(QuestPicture.GetIcon(quest.elements.FirstOrDefault()));
        // The caption of a daily task doesn't say which item counts.
        _text.Localized(data.type == Type.Daily && item != null ? WithItem[quest.caption, item.caption] : quest.caption);
        // Null only if the player already has the task's points.
        var progress = data.questProgress;
        foreach (var part in (UIComponent[])[_pointIcon, _reward, _progressBar])
            part.Object.Active = progress != null;
        _completedRoot.Object.Active = progress == null || data.CanComplete;
        if (progress == null)
            ShowCompleted();
        else
            ShowRunning(data, progress);
    }

    /// <summary>Shows a task in colour, with its points and the player's progress. If the task is done, the card has a green frame.</summary>
    void ShowRunning(Data data, QuestProgress progress)
    {
        _paper.Shape = new BlockShape(Palette.Card, 24, 7) { Ring = data.CanComplete ? Tone.Leaf.Face : null };
        _questImage.On(Anchor.TopLeft, 88, PictureY);
        _questImage.Color = Color.White;
        _text.On(Anchor.Top, y: 152);
        _text.Color = Palette.Cocoa;
        _reward.Text = $"+{data.GetAwards().Sum(award => award.amount)}";
        float target = progress.GetTargetValue(), done = MathF.Min(progress.GetProgress(), target);
        _progressBar.Value = target > 0 ? done / target : 1;
        _progressBar.Text = $"{(int)done:N0}/{(int)target:N0}";
    }

    /// <summary>Shows a task in grey, without points and progress.</summary>
    void ShowCompleted()
    {
        _paper.Shape = new BlockShape(Tone.Off, 24, 7);
        _questImage.On(Anchor.Top, y: PictureY);
        _questImage.Color = Color.White.Fade(.55f);
        _text.On(Anchor.Top, y: 172);
        _text.Color = Tone.Off.Ink;
    }

    /// <summary>Takes the player to the place where the task can be done. Does nothing if the task is finished.</summary>
    public Task ShowBuilding() => data?.questProgress is { CanComplete: false } quest ? QuestGuide.Show(quest) : Task.CompletedTask;

    /// <summary>Animates how a new card drops into its place.</summary>
    public Task AnimateNew() => IsEmpty ? Task.CompletedTask : _card.Animate(0, 1, MoveTime, time =>
    {
        _card.Rect.Shift = new(0, 90 * (1 - time));
        _card.Object.Scale = new(.8f + .2f * time);
    }, Ease.OutBack).InRealTime().Ended;

    /// <summary>Animates how the points of a finished task fly to the progress bar and how the card falls.</summary>
    /// <param name="fakeAwards">Keeps the points out of the counters until they fly. The caller must also dispose it, as the animation can end early.</param>
    public async Task AnimateComplete(FakeStack fakeAwards)
    {
        if (data is not { CanComplete: true })
            return;
        await DropSystem.GetPunchTween(_card.Object).Ended;
        if (IsDestroyed || Profile.current == null)
            return;
        OnDropReward(fakeAwards);
        await _card.Animate(0, 1, MoveTime, time =>
        {
            _card.Rect.Shift = new(0, -120 * time);
            _fade.Alpha = 1 - time;
        }, Ease.InQuad).InRealTime().Ended;
        _card.Alive()?.Object.Active = false;
    }

    /// <summary>Lets the task's points fly to the progress bar.</summary>
    void OnDropReward(FakeStack fakeAwards)
    {
        // From here on, the drop system keeps the points out of the counters.
        fakeAwards.Dispose();
        if (data != null && Object.GetAbove<SeasonPassScreen>() is { } screen)
            DropSystem.Drop(data.GetAwards(), _pointIcon.Rect.ScreenAt(.5f, .5f), screen, skipWaiting: true);
    }

    /// <summary>Handles taps on the card.</summary>
    sealed class Taps(SeasonPassQuestView view) : LongTapHandler
    {
        /// <summary>Handles the release of the pointer. Also called when the player starts to scroll, which isn't a tap.</summary>
        public override void OnPointerUp(PointerEvent e)
        {
            bool isScrolling = e.Dragged != null && Vector2.Distance(e.Position, e.PressPosition) > App.Pointers.DragThreshold;
            if (isScrolling)
                CancelTap();
            else
                base.OnPointerUp(e);
        }

        protected override void HandleShortTap() => view.Object.GetAbove<SeasonPassTasksTab>()?.ShowTooltip(view);

        protected override void HandleLongTap() => view.ShowBuilding().Forget();
    }
}
