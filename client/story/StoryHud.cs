using Corvane.Gui.Shell;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Extends <see cref="MainScreen"/> with members for quests and scenarios.</summary>
public static class StoryHud
{
    extension(MainScreen main)
    {
        public IconList<ClientQuestBehaviour> QuestList => main.Part<QuestIcons>().List;

        public Letterbox Letterbox => main.Part<Letterbox>();

        /// <summary>Replaces the counters and buttons by black bars and a skip button, for a scenario.</summary>
        /// <param name="name">The name of the scenario's record. Only developers see it.</param>
        public void SetLetterBox(string name)
        {
            QuestPopupView.Instance?.HideImmidiatly();
            ProgressWidgets.Instance?.Hide();
            main.SetState(MainScreen.StateType.Letterbox);
            TutorialBehaviour.Instance.CreateFilter(main.Letterbox.SkipButton, pinned: true);
            // The letterbox has its own skip button, so the one for tutorials isn't needed.
            TutorialBehaviour.Instance.CanSkip = false;
            main.Letterbox.ScenarioName = name;
        }
    }
}
