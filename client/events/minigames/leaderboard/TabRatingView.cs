namespace Corvane.Gui.Events;

/// <summary>A sign on the leaderboard's tab with the number of ranks that the player has gained or lost.</summary>
public sealed class TabRatingView : UIComponent
{
    readonly Panel _bgUp, _bgDown;
    readonly Label _up = Lettering.Plain("", 26, Palette.White), _down = Lettering.Plain("", 26, Palette.White);

    public TabRatingView()
    {
        Rect.Size = default;
        Children = [_bgUp = Sign("up", Tone.Leaf, _up), _bgDown = Sign("down", Tone.Berry, _down)];
        UpdateView(0);
    }

    /// <param name="ratingOffset">The number of ranks gained. Negative if ranks were lost. If it is 0, the view is hidden.</param>
    public void UpdateView(int ratingOffset)
    {
        Object.Active = ratingOffset != 0;
        _bgUp.Object.Active = ratingOffset > 0;
        _bgDown.Object.Active = ratingOffset < 0;
        _up.Text = _down.Text = $"{Math.Abs(ratingOffset)}";
    }

    static Panel Sign(string arrow, Tone tone, Label text) =>
        new() { Rect = { Size = default }, Children = [new Pill(40, new Glyph(arrow, 24).On(tone), text) { Color = tone.Face }] };
}
