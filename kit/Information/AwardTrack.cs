namespace Corvane.Kit;

/// <summary>A bar on which awards stand at equal distances, the last one at its end.</summary>
public sealed class AwardTrack : UIComponent
{
    /// <param name="tone">Of the bar.</param>
    /// <param name="width">Of the bar.</param>
    /// <param name="value">How far it is filled, from 0 to 1.</param>
    /// <param name="radius">Of the awards.</param>
    /// <param name="awards">From the first to the last.</param>
    public AwardTrack(Tone tone, float width, float value, float radius, params ReadOnlySpan<(string Icon, string Count)> awards)
    {
        Rect.Size = new(width, 2 * radius);
        Children = [new Bar(tone, 34) { Value = value, Rect = { Size = new(width, 34) } }];
        for (int i = 0; i < awards.Length; i++)
        {
            float at = (i + 1f) / awards.Length;
            var award = new Award(awards[i].Icon, awards[i].Count, radius, isReached: value >= at);
            award.Rect.Anchor = Anchor.Left with { Pivot = new(.5f) };
            award.Rect.Position = new(width * at - radius * .95f, 0);
            Object.AddChild(award);
        }
    }
}
