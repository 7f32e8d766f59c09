using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The progress of the whole town week: the number of the player's golden points, and a bar with the awards for them.</summary>
public sealed class GoldenPointsView : UIComponent
{
    const float Width = 1700, Height = 88, IconSize = 112, Gap = 36;

    readonly Image _icon = Icons.Image("frontPage", IconSize);
    readonly Label _number = Lettering.Outlined("", 44);

    public GoldenPointsView()
    {
        Bar = new(Tone.Honey, Width - IconSize - Gap, radius: Height / 2, "frontPage");
        Rect.Size = new(Width, Height);
        Children = [_icon.On(Anchor.Left, IconSize / 2, -2), _number.On(Anchor.BottomLeft, IconSize / 2, 6), Bar.In(Anchor.Right)];
        // Counters that appear when awards fly must not cover these parts.
        _icon.Object.Add(new KeptClear());
        Bar.Object.Add(new KeptClear());
    }

    public ArticleProgressView Bar { get; }

    /// <summary>Shows the progress without animation.</summary>
    /// <param name="awards">The number of awards that are shown as reached.</param>
    public void Show(int points, int awards)
    {
        _number.Text = $"{points}";
        Bar.Show(points, awards);
    }

    /// <summary>Animates new points, which fly from an article to the icon. Call <see cref="Advance"/> next.</summary>
    public async Task Receive(ItemStack points, UIComponent article)
    {
        DropSystem.Fly([points], article.Rect.ScreenAt(.5f, .3f), _icon.Rect.ScreenAt(.5f, .5f), Object.GetAbove<ArticlesScreen>()!);
        await Wait.RealSeconds(DropSystem.GetDropTime(1));
        DropSystem.GetPunchTween(_icon.Object);
    }

    /// <summary>Shows the new number of points, and animates the bar up to them.</summary>
    public Task Advance(int points)
    {
        _number.Text = $"{points}";
        return Bar.Advance(points);
    }
}
