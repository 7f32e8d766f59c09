using Corvane.Kit;

namespace Corvane.Gui.Story;

/// <summary>Who gives a quest, in a round frame.</summary>
public sealed class GiverView : UIComponent
{
    /// <summary>Everybody is known by the colour behind them.</summary>
    static readonly Dictionary<string, int> Backs = new()
    {
        ["ted"] = 0xF6C15E,
        ["lisa"] = 0x9FD3C9,
        ["meylin"] = 0x9ED3E8,
        ["sam"] = 0xF6D08A,
        ["lily"] = 0xF9C7D4,
        ["ray"] = 0xB9D48E,
        ["eric"] = 0x9CD3EE,
        ["victoria"] = 0xE8B7A0,
        ["william"] = 0xC9A3E4,
        ["avani"] = 0xF3C98B,
        ["jeff"] = 0xF6C15E,
        ["ivy"] = 0xA9DDF0,
        ["professor"] = 0xD9C4EC,
        ["ocean"] = 0x7CC7BE,
    };

    readonly float _radius;
    Portrait? _portrait;
    CharacterData? _person;

    public GiverView(float radius)
    {
        _radius = radius;
        Rect.Size = new(2 * radius);
    }

    /// <summary>Who gives it. A quest of the story names them by their picture.</summary>
    public static CharacterData? GetGiver(QuestBaseData quest) =>
        (quest as ScenarioQuestData)?.characters.FirstOrDefault() ?? FindPerson(quest.QuestIcon ?? quest.icon);

    /// <param name="person">Null shows nobody.</param>
    /// <param name="isDone">What they asked for is done: they have a green frame.</param>
    public void Show(CharacterData? person, bool isDone = false)
    {
        if (person != _person)
        {
            _portrait.DestroyObject();
            _portrait = person == null ? null : Object.AddChild(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(Backs.GetValueOrDefault(person.assetName, 0xF9C7D4)), _radius));
            _portrait?.Object.SiblingIndex = 0;
            _person = person;
        }
        _portrait?.Ring = isDone ? Tone.Leaf.Face : Palette.White;
    }

    /// <param name="picture">Of whoever gives it, or of something else.</param>
    /// <param name="elsewhere">Shows that.</param>
    public void Show(Icon picture, Image elsewhere)
    {
        var person = FindPerson(picture);
        Show(person);
        elsewhere.Show(person == null ? picture.GetSprite() : null);
    }

    /// <summary>Null when it is a picture of something else.</summary>
    static CharacterData? FindPerson(Icon picture) => GameData.All<CharacterData>().FirstOrDefault(person => person.icon == picture);
}
