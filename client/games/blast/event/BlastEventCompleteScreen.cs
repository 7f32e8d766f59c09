using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Asks whether to leave a round of an event, and tells what is lost with it.</summary>
public sealed class BlastEventCompleteScreen : BlastCompleteScreen, IScreenSetup<BlastEventPromoProgress>
{
    const float More = 150;

    static readonly Lkey Score = "You would lose these points:", Streak = "Your run of wins would end:";

    readonly Label _text = Lettering.Sentence("", 28).Centred(), _scoreCount = Lettering.Plain("", 50);
    readonly Badge _streakValue = new("", Tone.Honey, 32);

    public BlastEventCompleteScreen() : base(More)
    {
        var lost = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false }] };
        lost.Add(_text.At(16, 8, 214, 112), Icons.Image("trophy", 96).Around(286, 60), _scoreCount.Around(368, 64), _streakValue.Around(470, 62));
        Content.Add(lost.At(36, 430, Width - 100, 128));
    }

    public async Task Setup(BlastEventPromoProgress progress)
    {
        float streak = progress.Data.GetStreakRewardCoefficient(progress.StreakCount);
        _text.Localized(streak > 1 ? Streak : Score);
        _scoreCount.Text = $"{progress.blastLevel!.levelScore}";
        _streakValue.Object.Active = streak > 1;
        _streakValue.Localized(GlobalKeys.XValueMerged[streak]);
        await Setup(progress.blastLevel);
    }
}
