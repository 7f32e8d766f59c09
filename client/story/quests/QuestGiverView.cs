namespace Corvane.Gui.Story;

/// <summary>Shows the portrait of a character, such as the giver of a quest, in a round frame.</summary>
public sealed class QuestGiverView : UIComponent
{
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
            _portrait = person == null ? null : AddPortrait(person);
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

    static CharacterData? FindPerson(Icon picture) => GameData.All<CharacterData>().FirstOrDefault(person => person.icon == picture);

    /// <summary>Adds a portrait behind the children that other classes have added to this view.</summary>
    Portrait AddPortrait(CharacterData person)
    {
        var portrait = new Portrait(App.Assets.Get<Sprite>(person.icon.guid), PortraitColors.Get(person.assetName), _radius);
        Object.AddChild(portrait).Object.SiblingIndex = 0;
        return portrait;
    }
}
