namespace Corvane.Story;

/// <summary>One way to show what somebody says. <see cref="TutorialBehaviour.TextSkins"/> lists them.</summary>
public abstract class TutorialTextSkin : UIComponent
{
    protected TutorialTextSkin()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
    }

    /// <summary>For which texts.</summary>
    public TutorialTextType type { get; init; }

    /// <param name="text">What is said.</param>
    /// <param name="character">By whom.</param>
    /// <param name="pivot">On which side of the screen, if there is room.</param>
    /// <param name="wpart">Share of the usual width.</param>
    public abstract void ShowText(LString text, CharacterData? character, Pivot? pivot, float wpart);

    /// <summary>The step has ended. The next one may let the same person go on.</summary>
    public abstract void Close();

    /// <summary>Any click goes on.</summary>
    public abstract void SetAnyTapActive(bool active);

    /// <summary>False for as long as the player is busy.</summary>
    public abstract void SetActive(bool active);
}
