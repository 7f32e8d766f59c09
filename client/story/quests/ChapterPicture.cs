namespace Corvane.Gui.Story;

/// <summary>The picture in the journal: a character under an evening sky, beside the topic of the chapter or a speech bubble.</summary>
public sealed class ChapterPicture : UIComponent
{
    const float Width = 566, Height = 246;

    /// <summary>The horizontal centre of the chapter's topic, in UI units from the left edge.</summary>
    const float TopicX = 173;

    static readonly WellShape Sky = new(Color.Hex(0x7484CC), Color.Hex(0x5566AE), 26);
    static readonly Color Starlight = Color.Hex(0xFFF0B8), Lamplight = Color.Hex(0xFFB648).Fade(.6f);

    /// <summary>The centres of the stars, from the top left corner, and their sizes.</summary>
    static readonly (float X, float Y, float Size)[] Stars = [(47, 41, 34), (277, 31, 26), (331, 83, 22), (533, 27, 30), (29, 133, 20)];

    static readonly Edges BubblePadding = new(24, 18);

    readonly Image _topic = new() { KeepsAspect = true, TakesPointers = false };
    readonly CharacterFigure _figure = new(262);
    readonly Label _words = Lettering.Sentence("", 27).WrappedAt(270);
    readonly Bubble _bubble;

    /// <summary>The quest that opens the current chapter. Each chapter has its own. Null until a chapter is shown.</summary>
    CityBuildingEntityQuestData? _opening;

    public ChapterPicture()
    {
        _bubble = new Bubble(_words) { TailFrom = new(1, .5f), TailLength = 26, Padding = BubblePadding, Object = { Active = false } };
        Rect.Size = new(Width, Height);
        With = [Sky.Drawn()];
        foreach (var (x, y, size) in Stars)
        {
            var star = Icons.Image("fx-sparkle", size);
            star.Color = Starlight;
            this.Add(star.Around(x, y));
        }
        this.Add(Glow.Image(430, Lamplight).Around(TopicX, 146), _topic.Around(TopicX, 109, 250, 250), _figure.OnFoot(433, Height), _bubble);
    }

    /// <summary>Shows a chapter. Does nothing if it is already the current one, so that a character who speaks continues when the journal refreshes.</summary>
    public void SetChapter(StoryChapterData chapter)
    {
        if (chapter.opening == _opening)
            return;
        _opening = chapter.opening;
        _topic.Sprite = App.Assets.Get<Sprite>(chapter.icon?.guid ?? "storyPoints");
        Clear();
    }

    /// <summary>Removes the speech bubble, and shows the chapter's topic again with the character who opens the chapter.</summary>
    public void Clear() => Show(_opening?.characters.FirstOrDefault(), speaks: false);

    /// <summary>Lets a character say something. The speech bubble replaces the chapter's topic until <see cref="Clear"/> is called.</summary>
    public void Say(CharacterData? person, LString words)
    {
        _words.Localized(words);
        float height = _words.Measure(_words.MaxWidth).Y + BubblePadding.Height;
        // The bubble is vertically centred, but a long text must not cover the chapter's title above the picture.
        _bubble.At(20, MathF.Max(12, (Height - height) / 2));
        Show(person, speaks: true);
        _bubble.Pop();
    }

    void Show(CharacterData? person, bool speaks)
    {
        _bubble.Object.Active = speaks;
        _topic.Object.Active = !speaks;
        _figure.Show(person).Forget();
    }
}
