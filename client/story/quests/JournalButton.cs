/*
 * Builds a button that opens the story screen, and refreshes its points and marks in one pass of
 * UpdateData, which reads the story, the chapter's points and the quests anew each time.
 */
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Opens the journal. Shows the chapter's story points, and whether quests are new or can be completed.</summary>
public sealed class JournalButton : CounterWidget<Quests>
{
    readonly Panel _body;
    readonly Image _book = Icons.Image("book", 122);
    readonly Label _points = Lettering.Plain("", 24);
    readonly Pill _count;
    readonly NotifyMark _questsNotify = new();
    readonly NotifyCounter _unseen = new(radius: 20);

    public JournalButton()
    {
        _count = new(40, Icons.Inline("storyPoints", 42), _points);
        _body = new() { With = [new TouchArea(), UIButton.Open<StoryScreen>()], Rect = { Size = new(122, 130) } };
        _body.Add(
            _book.At(0, 0),
            _count.Around(61, 112),
            _questsNotify.Around(110, 22), _unseen.Around(110, 22));
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [_body];
        // UpdateData also reads Stories, while the base class is bound to Quests, so changes of
        // the story must invalidate the widget too.
        FollowWhileEnabled(() => Stories.Follow(Invalidate));
    }

    protected override Image Picture => _book;

    public override bool IsTarget(ItemStack stack) => stack.IsCurrency(CurrencyType.StoryPoints);

    protected override void UpdateData()
    {
        var story = Stories.InstanceReadonly;
        // Only the body is switched off, not the widget itself, which must stay enabled to keep
        // following Stories and notice the unlocking.
        _body.Object.Active = story.IsUnlocked;
        _count.Object.Active = !ChapterProgress.IsStoryCompleted;
        var (current, goal) = ChapterProgress.Points;
        _points.Localized(story.Active ? GlobalKeys.Relative[current, goal] : (LString)$"{current}");
        bool canComplete = QuestSystem.CanCompleteAny;
        _questsNotify.SetActive(NotifyMark.Type.Complete, canComplete);
        // Both marks sit at the same point, so completion wins: with one completable and three
        // unseen quests, the counter gets 0, not 3.
        _unseen.SetCounter(canComplete ? 0 : QuestSystem.GetUnseenCount());
    }
}
