using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Events;

/// <summary>The card of a season's task. A click shows what the task still needs. A long press takes the player to the place where it can be done.</summary>
/// <remarks>SeasonPassQuestView.Data.cs describes the task that a card gets. SeasonPassQuestView.Paper.cs draws it.</remarks>
public sealed partial class SeasonPassQuestView : UIComponent, IDataView<SeasonPassQuestView.Data?>
{
    /// <summary>How far the clothes pegs that hold the card extend above it.</summary>
    const float Pegs = 30;

    /// <summary>How long a card takes to appear or to fall, in seconds.</summary>
    const float MoveTime = .4f;

    /// <summary>Everything except the pegs, which stay visible when the card falls, and when there is no task.</summary>
    readonly Paper _card;
    readonly CanvasGroup _fade = new();

    public SeasonPassQuestView()
    {
        Rect.Size = new(Paper.Width, Paper.Height + Pegs);
        _card = new() { With = [_fade, new Taps(this)] };
        Children = [Peg().On(Anchor.TopLeft, 40, 23), Peg().On(Anchor.TopRight, 40, 23), _card.In(Anchor.TopLeft, new(0, Pegs, 0, 0))];

        static ShapeImage Peg() => new BlockShape(Palette.Wood, 5, 3).Drawn().Sized(16, 46);
    }

    public Data? data { get; private set; }

    public bool IsEmpty => data == null;

    /// <summary>The part of the view that receives clicks.</summary>
    public UIRect Card => _card.Rect;

    /// <summary>Shows a task, or hides the card if there is none.</summary>
    public void SetData(Data? data)
    {
        this.data = data;
        // Undoes earlier animations, because lists use their cards again.
        _card.Rect.Shift = default;
        _card.Object.Scale = Vector3.One;
        _fade.Alpha = 1;
        _card.Object.Active = data != null;
        if (data != null)
            _card.SetData(data);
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
    /// <param name="fakeAwards">Keeps the points out of the counters until they fly. The caller must dispose it, too, as the animation can end early.</param>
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
            DropSystem.Drop(data.GetAwards(), _card.PointsOnScreen, screen, skipWaiting: true);
    }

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
