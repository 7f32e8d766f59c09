/*
 * Builds the layout once in the constructor and leaves the changing values to Refresh. Setup fills
 * them in before the quest's giver is shown, and the subscription to Quests repeats this while the
 * screen is active. A click on the button closes the screen first, then completes the quest and
 * lets the rewards drop on the main screen.
 */
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the progress and the rewards of the daily quest, which asks for a number of completed orders.</summary>
public sealed class DailyQuestScreen : QuestGiverScreen, IScreenSetup, IDebugWidget
{
    static readonly Lkey Collect = "Collect";

    /// <summary>The width of the content on the paper, in UI units.</summary>
    const float Width = 800;

    readonly Label _task = Lettering.Plain("", 36);
    readonly DailyQuestBasket _basket = new(Width);
    readonly ItemStackList _rewardList = new(() => new ItemStackView(74))
    {
        container = new Row { Gap = 56, Align = new(.5f), With = [(WellShape.Butter with { Radius = 28 }).Drawn()] }
    };

    public DailyQuestScreen() : base(new(1180, 800), aside: 150, new CharacterFigure(960) { IsMirrored = true }.OnFoot(-100, 996))
    {
        Paper.Board.Localized(DailyQuestData.Instance.caption);
        CompleteQuestsButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42, Clicked = () => CompleteQuestsClick().Forget() }.Localized(Collect);
        Paper.Content.Add(new Column
        {
            Gap = 24,
            Align = new(.5f, 1),
            Children =
            [
                _task.Centred().Sized(Width, 50),
                _basket,
                _rewardList.container.Sized(Width, 124),
                CompleteQuestsButton.Sized(440, 112)
            ]
        }.Sized(Width).In(Anchor.TopRight, new(0, 50, 84, 0)));
        SubscribeWhenActive(Refresh).To<Quests>();
    }

    public BlockButton CompleteQuestsButton { get; }

    public Task Setup()
    {
        Refresh();
        return Giver.Show(QuestGiverView.GetGiver(DailyQuestData.Instance));
    }

    void Refresh()
    {
        var data = DailyQuestData.Instance;
        var progress = QuestSystem.GetAvailableQuest(data)?.progress;
        // Without progress, target and current are both 0, so the basket shows no places. Surplus
        // orders are cut off: with a target of 5, a progress of 7 counts as 5.
        var orders = progress?.GetStep(data.elements[0]);
        int target = (int)(orders?.GetTargetValue() ?? 0);
        int current = Math.Clamp((int)(orders?.GetProgress() ?? 0), 0, target);
        _task.Localized(data.elements[0].caption);
        _basket.Show(current, target);
        _rewardList.SetData(data.GetAllAwards(progress).WithoutUselessExperience());
        CompleteQuestsButton.Interactable = data.CanComplete();
    }

    /// <summary>
    /// Looks the quest up again instead of relying on the button's state, which dates from the last
    /// Refresh. The screen closes even if there is nothing to complete.
    /// </summary>
    async Task CompleteQuestsClick()
    {
        var quest = QuestSystem.GetAvailableQuest(DailyQuestData.Instance);
        Close();
        if (quest is not { CanComplete: true })
            return;
        // After the completion, the quest's progress and this screen are gone.
        var awards = quest.data.GetAllAwards(quest.progress).ToArray();
        var position = CompleteQuestsButton.Rect.ScreenAt(.5f, .5f);
        await quest.Complete();
        // Runs only after Complete has succeeded, so a failed request shows no rewards. Without a
        // main screen, the quest is still completed, but the animation is left out.
        if (MainScreen.Instance is { } main)
            DropSystem.Drop(awards, position, main);
    }

    // The developers' console lists the screen by its name. There is nothing else to show.
    bool IDebugWidget.DebugEnabled => true;
    void IDebugWidget.DebugGUI(DebugGui gui) { }
}
