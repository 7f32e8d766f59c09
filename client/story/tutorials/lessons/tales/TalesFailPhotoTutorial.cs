namespace Corvane.Story;

/// <summary>Some photos of a tale were missed.</summary>
public static class TalesFailPhotoTutorial
{
    static readonly Lkey text_1 = "We missed a few photos this time.";
    static readonly Lkey text_2 = "The main prize needs them. Next time we'll be early.";
}
