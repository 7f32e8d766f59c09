using Corvane.Gui.Shell;
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>What the story adds to the main screen.</summary>
public static class StoryHud
{
    extension(MainScreen main)
    {
        public IconList<ClientQuestBehaviour> QuestList => main.Part<QuestIcons>().List;

        /// <summary>Frames a scene.</summary>
        public Letterbox Letterbox => main.Part<Letterbox>();

        /// <summary>A scene is played, which the player may skip.</summary>
        /// <param name="name">Of the scene.</param>
        public void SetLetterBox(string name)
        {
            QuestPopupView.Instance?.HideImmidiatly();
            ProgressWidgets.Instance?.Hide();
            main.SetState(MainScreen.StateType.Letterbox);
            TutorialBehaviour.Instance.CreateFilter(main.Letterbox.SkipButton, pinned: true);
            // The scene has a way out of its own.
            TutorialBehaviour.Instance.CanSkip = false;
            main.Letterbox.ScenarioName = name;
        }
    }
}
