namespace Corvane.Gui.Town;

/// <summary>Explains that the player's level, the town's population or its prosperity is too low, and shows what helps.</summary>
/// <remarks>This part explains what is missing. The other one shows the building or district that helps, and leads the player there.</remarks>
public sealed partial class PopulationLimitScreen : UIScreen, IScreenSetup<Requirement>, IScreenSetup<(Requirement, PopulationLimitScreen.Character)>
{
    // What the character says about each unmet requirement.
    static readonly Lkey Prosperity = "That takes more hearts. Cafés and schools bring them.";
    static readonly Lkey Population = "More people, please! There's room for them here.";
    static readonly Lkey<int> Level = "That comes at level [0]. Sow, bake and complete orders, and you will soon be there.";

    readonly TownSign _sign = new();

    /// <summary>The character and a speech bubble.</summary>
    readonly Row _advice = new() { Gap = 48, Align = new(0, .5f), Padding = new(26, 0, 0, 0), Rect = { Grow = 1 } };

    /// <summary>The left part of the card below: the building or district that helps, or the player's experience.</summary>
    readonly Panel _target = new();

    public PopulationLimitScreen()
    {
        var window = new Popup("", 1080, 660) { Closing = Close, Rect = { Position = new(0, -60) } };
        // The sign of the town replaces the title.
        window.Board.Object.Active = false;
        window.Add(_sign.On(Anchor.Top, y: -34));
        var card = new Panel { With = [new BlockShape(Palette.Card, 28, 8).Drawn()] };
        card.Add(_target.In(Anchor.Fill), ShowButton.Sized(330, 116).In(Anchor.Right, new(0, 0, 36, 8)));
        window.Content.Add(new Column { Stretches = true, Children = [_advice, card.Sized(height: 232)] }.In(Anchor.Fill, new(50, 84, 50, 40)));
        Children = [window];
    }

    public enum Character
    {
        Meylin = 0,

        /// <summary>Jeff, who explains requirements in the shops of events.</summary>
        Vova = 1,
    }

    /// <summary>Leads to a building or district that increases population or prosperity, or closes the screen if there is none.</summary>
    public BlockButton ShowButton { get; } = new(Tone.Sky, radius: 30) { FontSize = 46 };

    /// <summary>Returns whether the screen can explain at least one of the unmet requirements. Null means that there are none.</summary>
    public static bool CanShow(Requirement? unmet) =>
        unmet?.Any(one => one.type is Requirement.Type.Level or Requirement.Type.Population or Requirement.Type.Prosperity) == true;

    public Task Setup(Requirement data) => Setup((data, Character.Meylin));

    public Task Setup((Requirement, Character) data)
    {
        var (unmet, character) = data;
        var missing = ChooseRequirement(unmet);
        ShowButton.Clicked = () => OnClickShow(missing).Forget();
        ShowMissing(missing, character);
        ShowTarget(missing.type);
        return Task.CompletedTask;
    }

    /// <summary>Returns the requirement that the screen explains. The level comes first, because it is needed to meet the others.</summary>
    static Requirement ChooseRequirement(Requirement unmet)
    {
        // The shops of events also open this screen for requirements that it can't explain. It then talks about the population, although nobody is missing.
        return Find(Requirement.Type.Level) ?? Find(Requirement.Type.Prosperity) ?? Find(Requirement.Type.Population)
            ?? new(Requirement.Type.Population, PlayerCity.InstanceReadonly.population);

        // A lot and the building's next level can both require a player level. That of the building comes last and counts.
        Requirement? Find(Requirement.Type type) => unmet.LastOrDefault(one => one.type == type);
    }

    /// <summary>Shows what is missing on the town's sign, and how to get it in the character's words.</summary>
    void ShowMissing(Requirement missing, Character character)
    {
        int population = PlayerCity.InstanceReadonly.population;
        // The sign shows the required number. Only for the population, it shows the current one and, in red, how many people are missing.
        (string icon, int number, LString shortfall, LString advice) = missing.type switch
        {
            Requirement.Type.Level => ("exp", missing.value, LString.Empty, Level[missing.value]),
            Requirement.Type.Prosperity => ("prosperity", missing.value, LString.Empty, Prosperity),
            _ => ("population", population, GlobalKeys.PlusValue[missing.value - population], Population),
        };
        _sign.Show(icon, number, shortfall);
        var person = App.Assets.Get<Sprite>(character == Character.Meylin ? "meylin" : "jeff");
        _advice.Refill(new Portrait(person, Color.Hex(0x9ED3E8), 88), advice.ToSpeech(600, 32));
    }
}
