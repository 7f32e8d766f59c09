using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Tutorials;

namespace Corvane.Story;

// The buttons that skip a tutorial: one for players, and two in the console for developers.
public sealed partial class TutorialBehaviour : IDebugWidget
{
    static readonly Lkey SkipText = "Skip";

    readonly SkipButtonPlacement _skipPlacement;

    public BlockButton SkipButton { get; } =
        new BlockButton(Tone.Milk, radius: 22) { Glyph = "speedUp", FontSize = 30, Clicked = Skip }.Sized(240, 72).Localized(SkipText);

    /// <summary>Whether the skip button is offered. False, for example, during the privacy consent, or if a scenario has its own skip button.</summary>
    public bool CanSkip { get; set; } = true;

    bool IDebugWidget.DebugEnabled => TutorialSystem.active || !FirstStartTutorial.Completed;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (!FirstStartTutorial.Completed && gui.Button("Skip FirstStartTutorial completely"))
            FirstStartTutorial.Skip();
        if (TutorialSystem.active && gui.Button("Skip active tutorial"))
            TutorialSystem.Skip();
    }

    static void Skip()
    {
        // The button disappears, and the next click of a double click would hit what is behind it.
        LateClicks.Catch(Instance.SkipButton);
        TutorialSystem.Skip();
    }

    void UpdateSkipButton()
    {
        bool wasVisible = SkipButton.Object.Active;
        // While rewards fly, the button makes room for their counters.
        SkipButton.Object.Active = IsLocked && CanSkip && !DropSystem.Active;
        if (SkipButton.Object.Active)
            _skipPlacement.Update(wasVisible, needed: Targets.Concat(Arrows.Select(arrow => arrow.Object)));
    }
}
