namespace Corvane.Gui;

// The layout of the loading screen, and its tips. The bar and its texts are declared in the part Progress, group and lastView in LoadingScreen.cs.
public sealed partial class LoadingScreen : IScreenSetup<(ILoadingProgressSource source, bool useDefaultLoader)>
{
    readonly Panel defaultLoader = LoadingScenery.Street(), expeditionLoader = LoadingScenery.Trail(); // A street of the town, and the trail to an expedition.
    readonly Panel people;
    readonly BubblesController bubbles;

    public LoadingScreen()
    {
        const float BarWidth = 720, BarHeight = 44, BarY = 96, BesideBar = BarWidth / 2 + 185;
        BubblesController.Bubble lisa = new("lisa", x: -BesideBar), ted = new("ted", x: BesideBar);
        people = new Panel { Children = [lisa, ted] }.In(Anchor.Fill);
        bubbles = new(lisa, ted);
        With = [KitCanvas.Create(CanvasOrder.Loading), group]; // The group fades out the whole screen when loading has ended.
        Children =
        [
            new LoadingBackdrop(),
            defaultLoader,
            expeditionLoader,
            new TitleBoard("Corvane", 84, 620).In(Anchor.Top, 110),
            people,
            loadingBar.Sized(BarWidth, BarHeight).In(Anchor.Bottom, new(0, 0, 0, BarY)),
            downloadText.Sized(BarWidth, 40).In(Anchor.Bottom, new(0, 0, 0, BarY + BarHeight + 10)),
            new Row { Gap = 14, Align = new(.5f), Children = [infoText, loadingTag] }.Sized(BarWidth, 32).In(Anchor.Bottom, new(0, 0, 0, 40)),
            lastView, // In front of everything else: a picture of the previous view, which fades out.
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
