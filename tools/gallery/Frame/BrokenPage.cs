namespace Corvane.Gallery;

/// <summary>Stands where a page couldn't be built.</summary>
sealed class BrokenPage : Page
{
    public BrokenPage(Exception exception) => Add("This page can't be shown", Lettering.Sentence(exception.ToString(), 26, Tone.Berry.Lip));
}
