using Corvane.Kit;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>What is to be done, and how much of it is.</summary>
public sealed class StoryUniversalProgressView : UIComponent
{
    readonly Label _header = StoryItemView.NewTitle(44);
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
