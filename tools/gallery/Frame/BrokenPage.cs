namespace Corvane.Gallery;

/// <summary>Shows the error if a page can't be created.</summary>
sealed class BrokenPage : Page
{
    public BrokenPage(Exception exception) => Add("This page can't be shown", Lettering.Sentence(exception.ToString(), 26, Tone.Berry.Lip));
}
