using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows the name and the progress of a quest in the journal. Before the quest starts, says who wants to talk to the player.</summary>
sealed class StoryProgressView : UIComponent
{
    // Only one of these views is visible: for a quest that hasn't started, for a building and for everything else.
    readonly StoryTalkView _talkView = new();
    readonly StoryUpgradeBuildingView _upgradeBuilding = new();
    readonly StoryUniversalProgressView _universalProgress = new();

    /// <summary>Takes the place of the progress when all tasks are done.</summary>
    readonly Label _ready = Lettering.Plain("", 27, Tone.Leaf.Ink).In(Anchor.TopLeft, new(0, 52, 0, 0));

    public StoryProgressView(LString readyText)
    {
        _ready.Localized(readyText);
        Children = [_talkView.In(Anchor.Fill), _upgradeBuilding.In(Anchor.Fill), _universalProgress.In(Anchor.Fill), _ready];
    }

    public void Show(ClientQuestBehaviour quest)
    {
        _talkView.Hide();
        _upgradeBuilding.Hide();
        _universalProgress.Hide();
        _ready.Object.Active = quest.CanComplete;
        if (quest.progress is not { } progress)
            _talkView.Show(quest);
        else if (progress.GetProgressFor<HaveCityBuildingsStep>() is { } building)
            _upgradeBuilding.Show(quest, building);
        else
            _universalProgress.Show(quest);
    }
}
