namespace Corvane.Gui.Story;

/// <summary>Shows the portrait of a character, such as the giver of a quest, in a round frame.</summary>
public sealed class QuestGiverView : UIComponent
{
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

    public QuestGiverView(float radius)
    {
        _radius = radius;
        Rect.Size = new(2 * radius);
    }

    /// <summary>Returns the character who gives the quest, or null if the quest's icon doesn't show a character.</summary>
    public static CharacterData? GetGiver(QuestBaseData quest) =>
        (quest as ScenarioQuestData)?.characters.FirstOrDefault() ?? FindPerson(quest.QuestIcon ?? quest.icon);

    /// <param name="isDone">Whether the quest is complete, which makes the frame green.</param>
    public void Show(CharacterData? person, bool isDone = false)
    {
        if (person != _person)
        {
            _portrait.DestroyObject();
            _portrait = person == null
                ? null
                : Object.AddChild(
                    new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Color.Hex(Backs.GetValueOrDefault(person.assetName, 0xF9C7D4)), _radius));
            _portrait?.Object.SiblingIndex = 0;
            _person = person;
        }
        _portrait?.Ring = isDone ? Tone.Leaf.Face : Palette.White;
    }

    /// <summary>Shows the portrait of the character to whom an icon belongs. Other icons appear in a separate image.</summary>
    /// <param name="elsewhere">The image for icons that don't show a character. Hidden if the icon shows one.</param>
    public void Show(Icon picture, Image elsewhere)
    {
        var person = FindPerson(picture);
        Show(person);
        elsewhere.Show(person == null ? picture.GetSprite() : null);
    }

    /// <summary>Returns the character with that icon, or null if it isn't a character's icon.</summary>
    static CharacterData? FindPerson(Icon picture) => GameData.All<CharacterData>().FirstOrDefault(person => person.icon == picture);
}
