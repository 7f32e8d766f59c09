using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>The name and the progress bar of a running quest in the journal. Quests about buildings use <see cref="StoryUpgradeBuildingView"/>.</summary>
public sealed class StoryUniversalProgressView : UIComponent
{
    readonly Label _header = Lettering.Plain("", 34).LeftAligned(25, spacing: 1).Sized(height: 44).In(Anchor.FillTop);
    readonly Bar _bar = new Bar(Tone.Leaf, 36).At(0, 50, 330, 36);
    readonly ProgressBar _progress;

    public StoryUniversalProgressView()
    {
        _progress = new(_bar);
        Children = [_header, _bar];
    }

    public void Show(ClientQuestBehaviour quest)
    {
        Object.Active = true;
        float target = quest.progress!.GetTargetValue(), current = Math.Clamp(quest.progress.GetProgress(), 0, target);
        _header.Localized(quest.data.caption);
        _bar.Object.Active = current < target;
        _progress.SetProgress(current, target);
    }

    public void Hide() => Object.Active = false;
}
