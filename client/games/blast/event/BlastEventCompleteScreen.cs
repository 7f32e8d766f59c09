/*
 * Adds a panel of losses to the inherited screen: the constructor lays it out with empty labels,
 * and Setup fills them from the event's progress before it passes the round's level to the
 * inherited Setup.
 */
namespace Corvane.Gui.Games;

/// <summary>Asks the player whether to leave a round of an event, and shows the points and the winning streak that would be lost.</summary>
public sealed class BlastEventCompleteScreen : BlastCompleteScreen, IScreenSetup<BlastEventPromoProgress>
{
    static readonly Lkey Score = "You would lose these points:", Streak = "Your run of wins would end:";

    readonly Label _text = Lettering.Sentence("", 28).Centred(), _scoreCount = Lettering.Plain("", 50);
    readonly Badge _streakValue = new("", Tone.Honey, 32);
    int _round;

    public BlastEventCompleteScreen() : base(truckSize: .48f)
    {
        var lost = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false }] };
        lost.Add(_text.At(14, 8, 190, 112), Icons.Image("trophy", 92).Around(254, 60), _scoreCount.Around(332, 64), _streakValue.Around(428, 62));
        Content.Add(lost.Sized(ContentWidth, 128).In(Anchor.Top, new(0, 562, 0, 0)));
    }

    protected override int Round => _round;

    public async Task Setup(BlastEventPromoProgress progress)
    {
        // Index 0 becomes round 1. Set before the inherited Setup is called, so that Round is
        // already valid there.
        _round = progress.CurrentLevelIndex + 1;
        float streak = progress.Data.GetStreakRewardCoefficient(progress.StreakCount);
        // A coefficient of exactly 1 counts as no streak and hides the badge; 1.5 would show it
        // beside the points.
        bool hasStreak = streak > 1;
        _text.Localized(hasStreak ? Streak : Score);
        // Needs a level in the progress, since null would throw here.
        _scoreCount.Text = $"{progress.blastLevel!.levelScore}";
        _streakValue.Object.Active = hasStreak;
        _streakValue.Localized(GlobalKeys.XValueMerged[streak]);
        await Setup(progress.blastLevel);
    }
}
