namespace Corvane.Gallery;

public static class Content
{
    /// <summary>What all pages take for granted.</summary>
    public static Task LoadAsync() => Task.WhenAll(Fonts.LoadAsync(), Icons.LoadAsync());
}
