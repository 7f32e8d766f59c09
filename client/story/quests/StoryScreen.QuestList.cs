using Corvane.Story;

namespace Corvane.Gui.Story;

// The list of quests on the right side of the journal.
public sealed partial class StoryScreen
{
    static readonly Lkey AllDone = "All done for now";
    static readonly Lkey AllDoneDesc = "The list is empty. I checked both sides.";
    static readonly Lkey<int> More = "You'll get more tasks at level [0].";

    /// <summary>Lists the running quests, and those that the player can start. If there are none, Meylin says when there will be more.</summary>
    sealed class QuestList : UIComponent
    {
        /// <summary>How long the list isn't refreshed after the player collects a reward, in seconds. Meanwhile, the quests keep their positions.</summary>
        const float RefreshDelay = 1;

        readonly SimpleList<StoryItemView, ClientQuestBehaviour> _list;
        readonly ScrollView _scroll;
        readonly Label _more = Lettering.Plain("", 28, Palette.Mocha);
        readonly Column _emptyBlock;
        readonly Label _emptyText = Lettering.Sentence("", 30, Palette.Mocha).Centred();

        /// <summary>The end of the current <see cref="RefreshDelay"/>, in seconds of <see cref="App.Clock"/>.</summary>
        double _noRefreshUntil;

        public QuestList(Action<CharacterData?, LString> speak)
        {
            _list = new(() => new StoryItemView(speak, () => DelayRefresh().Forget()))
            {
                container = new Column { Gap = 14, FitsHeight = true, FitsWidth = true, Padding = new(0, 12, 0, 20) }
            };
            var quests = new Column { Align = new(.5f), FitsHeight = true, FitsWidth = true, Padding = new(0, 0, 0, 24), Children = [_list.container, _more] };
            _scroll = new ScrollView { Vertical = true, With = [new TouchArea()], Content = quests.Rect };
            _emptyBlock = CreateEmptyBlock();
            Children = [_scroll.In(Anchor.Fill), _emptyBlock.In(Anchor.Fill, new(12, 58, 12, 22))];
        }

        public IEnumerable<StoryItemView> Items => _list.Elements;

        /// <summary>Shows the current quests from the beginning of the list. Called when the journal opens.</summary>
        public void Reset()
        {
            _noRefreshUntil = 0;
            OnRefresh();
            _scroll.Value = Vector2.One;
        }

        /// <summary>Shows the current quests. Does nothing during the <see cref="RefreshDelay"/>: <see cref="DelayRefresh"/> calls it afterwards.</summary>
        public void OnRefresh()
        {
            if (App.Clock.Now < _noRefreshUntil)
                return;
            var quests = QuestSystem.activeQuests.Values.Where(quest => quest.ShowInTodoList)
                .Concat(QuestSystem.GetQuestsWithIcon(maxCount: int.MaxValue))
                .OrderByDescending(quest => quest.CanComplete)
                .ThenByDescending(quest => quest.IsUnseen)
                .ThenByDescending(quest => quest.data.sortOrder)
                .ToArray();
            _list.SetData(quests);
            _emptyBlock.Object.Active = quests.Length == 0;
            // Tells at which level the player gets more quests: below the list, or in place of it.
            var more = ChapterProgress.NextLevel is { } level ? More[level] : null;
            _more.Object.Active = quests.Length > 0 && more != null;
            _more.Localized(more);
            _emptyText.Localized(more ?? AllDoneDesc);
        }

        Column CreateEmptyBlock()
        {
            var meylin = new QuestGiverView(110) { Object = { Name = "Meylin" } };
            meylin.Show(GlobalConfigs.Instance.characters.meylin);
            var title = Lettering.Plain("", 42).Localized(AllDone).Centred();
            return new() { Gap = 14, Align = new(.5f, 1), Object = { Active = false }, Children = [meylin, title.Sized(950, 60), _emptyText.Sized(650, 90)] };
        }

        async Task DelayRefresh()
        {
            _noRefreshUntil = App.Clock.Now + RefreshDelay;
            await Wait.Until(() => App.Clock.Now >= _noRefreshUntil);
            if (!IsDestroyed && Profile.current != null)
                OnRefresh();
        }
    }
}
