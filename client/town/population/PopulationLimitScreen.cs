using Corvane.Gui.Shell;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Explains that the player's level, the town's population or its prosperity is too low, and shows what helps.</summary>
public sealed partial class PopulationLimitScreen : UIScreen, IScreenSetup<Requirement>, IScreenSetup<(Requirement, PopulationLimitScreen.Character)>
{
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

    /// <summary>The character who explains the requirement.</summary>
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

    /// <param name="data">The unmet requirements and the character who explains one of them.</param>
    public Task Setup((Requirement, Character) data)
    {
        var (unmet, character) = data;
        // The level comes first, because it is needed to meet the others. If only other requirements are unmet, the screen talks about the population.
        var missing = Find(Requirement.Type.Level) ?? Find(Requirement.Type.Prosperity) ?? Find(Requirement.Type.Population)
            ?? new(Requirement.Type.Population, PlayerCity.InstanceReadonly.population);
        ShowButton.Clicked = () => OnClickShow(missing).Forget();
        ShowMissing(missing, character);
        ShowTarget(missing.type);
        return Task.CompletedTask;

        // A lot and the building's next level can both require a player level. That of the building comes last and counts.
        Requirement? Find(Requirement.Type type) => unmet.LastOrDefault(one => one.type == type);
    }

    /// <summary>Shows what is missing on the town's sign, and how to get it in the character's words.</summary>
    void ShowMissing(Requirement missing, Character character)
    {
        (string icon, LString advice) = missing.type switch
        {
            Requirement.Type.Level => ("exp", Level[missing.value]),
            Requirement.Type.Prosperity => ("prosperity", Prosperity),
            _ => ("population", Population),
        };
        int population = PlayerCity.InstanceReadonly.population;
        bool isPopulation = missing.type == Requirement.Type.Population;
        // The sign shows the required number. Only for the population, it shows the current one and, in red, how many people are missing.
        LString shortfall = isPopulation ? GlobalKeys.PlusValue[missing.value - population] : LString.Empty;
        _sign.Show(icon, isPopulation ? population : missing.value, shortfall);
        var person = App.Assets.Get<Sprite>(character == Character.Meylin ? "meylin" : "jeff");
        _advice.Refill(new Portrait(person, Color.Hex(0x9ED3E8), 88), advice.ToSpeech(600, 32));
    }

    /// <summary>Shows the building or district that helps, or the player's experience. With nothing to lead to, the button only closes the screen.</summary>
    void ShowTarget(Requirement.Type missing)
    {
        var target = TownGrowth.Find(missing);
        ShowButton.Localized(target == null ? GlobalKeys.Ok : GlobalKeys.Show);
        ShowButton.Glyph = target == null ? null : "map";
        _target.Refill(target switch
        {
            CityBuildingBehaviour building => [CreateBuilding(building, missing)],
            // The player opens a district by cutting a ribbon.
            { } district => [CreatePlace(Icons.Image("scissors", 170), district.GetName())],
            null => missing == Requirement.Type.Level ? [new ExpView().In(Anchor.Left, new(116, 0, 0, 8))] : [],
        });
    }

    /// <summary>Creates a picture of a building, with its name and how much population or prosperity its next level adds.</summary>
    static Row CreateBuilding(CityBuildingBehaviour building, Requirement.Type missing)
    {
        var picture = Icons.Image(building.GetViewForLevel(building.clientLevel).guid, 250);
        int gain = building.profileSlot.GetProfitInfo().FirstOrDefault(profit => profit.type == missing).value;
        string icon = missing == Requirement.Type.Prosperity ? "prosperity" : "population";
        UIComponent[] details = gain > 0 ? [new Pill(66, new Amount(icon, $"+{gain}", 42)) { Color = Palette.Butter }] : [];
        return CreatePlace(picture, building.slotData.caption, details);
    }

    /// <summary>Creates a picture of a building or district on a round plate, with its name and some details beside it.</summary>
    static Row CreatePlace(Image picture, LString name, params UIComponent[] details)
    {
        var plate = new PlateShape(Color.Hex(0xEFF5D4), 98).Drawn().Sized(196, 196);
        plate.Add(picture.On(Anchor.Center, y: 8));
        var caption = Lettering.Plain("", 34).Localized(name).LeftAligned(24, 1.05f).Sized(262, 86);
        var words = new Column { Gap = 8, Padding = new(0, 12, 0, 0), Children = [caption, .. details] };
        return new Row { Gap = 60, Children = [plate, words] }.In(Anchor.TopLeft, new(62, 14, 0, 0));
    }

    async Task OnClickShow(Requirement missing)
    {
        // Searched again, because the town can change while the screen is open.
        if (TownGrowth.Find(missing.type) == null)
            Close();
        else
            using (Lock())
                await ShowRequiredTutorial(missing);
    }
}
