namespace Corvane.Gui.Events;

/// <summary>A column of the newspaper. It is as wide as its article, and can change to an article with another width.</summary>
public abstract class ArticleColumn : UIComponent
{
    /// <summary>How long the change to another article takes, in seconds.</summary>
    const float SwitchTime = .5f;

    /// <summary>The part of <see cref="SwitchTime"/> during which one article fades into the other, from 0 to 1.</summary>
    const float FadeShare = .4f;

    readonly Panel _page;

    /// <summary>Cuts off the articles at the edges of the column while its width changes.</summary>
    readonly Mask _edge = new() { Enabled = false };

    protected ArticleColumn()
    {
        _page = new Panel { With = [_edge] }.In(Anchor.Fill);
        Children = [_page];
    }

    /// <summary>The visible article, or null if the column is still empty. During a change, this is already the new one.</summary>
    protected UIComponent? Article { get; private set; }

    /// <summary>Shows the column's first article. Later ones replace it with <see cref="SwitchTo"/>.</summary>
    protected void Put(UIComponent article)
    {
        Article = article;
        _page.Add(article.In(Anchor.TopLeft));
        Rect.Size = article.Rect.Size;
    }

    /// <summary>Changes the column's width to that of the new article, and fades from the old article to the new one.</summary>
    /// <remarks>The column must already have an article. Don't change it again until the task has completed.</remarks>
    protected async Task SwitchTo(UIComponent article)
    {
        var previous = Article!;
        float from = Rect.Size.X, to = article.Rect.Size.X;
        CanvasGroup fadingOut = new(), fadingIn = new();
        previous.Object.Add(fadingOut);
        article.Object.Add(fadingIn);
        Put(article);
        // The narrow article would leave a gap in a wide column. So the fade comes at the beginning if the column grows, and at the end if it shrinks.
        float fadeStart = from < to ? 0 : 1 - FadeShare;
        _edge.Enabled = true;
        await this.Animate(0, 1, SwitchTime, progress =>
        {
            Rect.Size = Rect.Size with { X = float.Lerp(from, to, progress) };
            fadingIn.Alpha = Math.Clamp((progress - fadeStart) / FadeShare, 0, 1);
            fadingOut.Alpha = 1 - fadingIn.Alpha;
        }, Ease.InOutSine).InRealTime().Ended;
        if (IsDestroyed)
            return;
        _edge.Enabled = false;
        previous.DestroyObject();
    }
}
