namespace Corvane.Gui.Story;

/// <summary>The picture in the journal. Shows either the topic of the current chapter, or a character with a speech bubble.</summary>
public sealed class ChapterPicture : UIComponent
{
    const float Width = 566, Height = 246;

    /// <summary>The centre of the chapter's topic and the position of the character's feet, from the left edge, in UI units.</summary>
    const float SceneX = 173, FigureX = 433;

    static readonly Edges BubblePadding = new(24, 18);

    /// <summary>The stars in the evening sky, from the top left corner.</summary>
    static readonly (float X, float Y, float Size)[] Stars = [(47, 41, 34), (277, 31, 26), (331, 83, 22), (533, 27, 30), (29, 133, 20)];

    readonly NewestLoad _figures = new();
    readonly Image _scene = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _words = Lettering.Sentence("", 27).WrappedAt(270);
    readonly Bubble _bubble;

    /// <summary>The quest that opens the current chapter. Each chapter has its own. Null until a chapter is shown.</summary>
    CityBuildingEntityQuestData? _opening;

    // The character beside the bubble, and the picture of that character. Without a character, or while the picture is loading, there is no picture.
    CharacterData? _person;
    Figure? _figure;

    public ChapterPicture()
    {
        _bubble = new Bubble(_words) { TailFrom = new(1, .5f), TailLength = 26, Padding = BubblePadding, Object = { Active = false } };
        Rect.Size = new(Width, Height);
        With = [new WellShape(Color.Hex(0x7484CC), Color.Hex(0x5566AE), 26).Drawn()];
        foreach (var (x, y, size) in Stars)
        {
            var star = Icons.Image("fx-sparkle", size);
            star.Color = Color.Hex(0xFFF0B8);
            this.Add(star.Around(x, y));
        }
        this.Add(Glow.Image(430, Color.Hex(0xFFB648).Fade(.6f)).Around(SceneX, 146), _scene.Around(SceneX, 109, 250, 250), _bubble);
    }

    /// <summary>Removes the speech bubble and shows the topic of the chapter again.</summary>
    public void Clear()
    {
        _bubble.Object.Active = false;
        _scene.Object.Active = true;
        ShowFigure(_opening?.characters.FirstOrDefault()).Forget();
    }

    public void SetChapter(StoryChapterData chapter)
    {
        // The journal refreshes often. If the chapter is still the same, the character continues to speak.
        if (chapter.opening == _opening)
            return;
        _opening = chapter.opening;
        _scene.Sprite = App.Assets.Get<Sprite>(chapter.icon?.guid ?? "storyPoints");
        Clear();
    }

    /// <summary>Shows a character who says something, in place of the chapter's topic.</summary>
    public void Say(CharacterData? person, LString words)
    {
        _words.Localized(words);
        // The bubble is vertically centred, but a long text must not cover the chapter's title above the picture.
        float height = _words.Measure(_words.MaxWidth).Y + BubblePadding.Height;
        _bubble.At(20, MathF.Max(12, (Height - height) / 2));
        _bubble.Object.Active = true;
        _scene.Object.Active = false;
        _bubble.Pop();
        ShowFigure(person).Forget();
    }

    protected override void OnDestroy() => _figures.Cancel();

    async Task ShowFigure(CharacterData? person)
    {
        if (person == _person)
            return;
        _person = person;
        Utils.Take(ref _figure).DestroyObject();
        if (person == null || person.full.IsNull())
            return;
        await _figures.Show(this, App.Assets.LoadAsync<Sprite>(person.full.guid), sprite =>
        {
            _figure = Object.AddChild(new Figure(sprite, 262).OnFoot(FigureX, Height));
            // The bubble stays in front of the character.
            _bubble.Object.SiblingIndex = Object.Children.Count - 1;
        });
    }
}
