namespace Corvane.Gui;

// The scenery of the loading screen, and the people in it, whose speech bubbles show tips.
public sealed partial class LoadingScreen : IScreenSetup<(ILoadingProgressSource source, bool useDefaultLoader)>
{
    readonly Panel defaultLoader = LoadingScenery.Street(), expeditionLoader = LoadingScenery.Trail();
    readonly Panel people;
    readonly BubblesController bubbles;

    public LoadingScreen()
    {
        const float BarWidth = 720;
        BubblesController.Bubble lisa = new("lisa", x: -545), ted = new("ted", x: 545);
        people = new Panel { Children = [lisa, ted] }.In(Anchor.Fill);
        bubbles = new(lisa, ted);
        With = [KitCanvas.Create(CanvasOrder.Loading), group];
        Children =
        [
            new LoadingBackdrop(),
            defaultLoader,
            expeditionLoader,
            new TitleBoard("Corvane", 84, 620).In(Anchor.Top, 110),
            people,
            loadingBar.Sized(BarWidth, 44).In(Anchor.Bottom, new(0, 0, 0, 96)),
            downloadText.Sized(BarWidth, 40).In(Anchor.Bottom, new(0, 0, 0, 150)),
            new Row { Gap = 14, Align = new(.5f), Children = [infoText, loadingTag] }.Sized(BarWidth, 32).In(Anchor.Bottom, new(0, 0, 0, 40)),
            lastView,
        ];
        Object.Active = false;
    }

    /// <summary>Prepares the screen each time before it is shown: chooses the scenery, empties the progress bar and hides the tips.</summary>
    public Task Setup((ILoadingProgressSource source, bool useDefaultLoader) data)
    {
        defaultLoader.Object.Active = data.useDefaultLoader;
        expeditionLoader.Object.Active = !data.useDefaultLoader;
        StopRoutines();
        people.Object.Active = false;
        StartProgress(data.source);
        return Task.CompletedTask;
    }

    /// <summary>Starts to show tips. Call this when the texts have been loaded.</summary>
    public void ShowHints()
    {
        if (!IsRunning || BubblesPhrases.instance is not { } phrases)
            return;
        StopRoutines();
        people.Object.Active = true;
        StartRoutine(bubbles.ShowingBubble(phrases));
    }
}
