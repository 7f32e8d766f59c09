namespace Corvane.Gallery;

/// <summary>Shows the usual movements of people, animals and machines, and the components that play them automatically.</summary>
public sealed class MovementsPage : Page
{
    MovementsPage(Exhibit[] exhibits)
    {
        Show("People", "ted", "idle", "walk", "work", "wave", "talk", "rummage", "joy", "ride");
        Show("On four legs", "cow", "idle", "walk", "eat", "stand@body", "swing@tail", "look@head", "nod@head");
        Show("Birds", "hen", "idle", "walk", "eat", "flap");
        Add("Components that play movements automatically", Exhibit.Row(exhibits));
        Show("Race over the river", "racePlane", "Flight", "Fall", "Dead_loop");
        Add("In the mini-games", Line(new ModelStand("digShovel", "ScoopDig"), new ModelStand("rakeSweep", "Apply")));
        Add("Machines", Line(
            new ModelStand("bakery", "work"), new ModelStand("feedMill", "work"), new ModelStand("toyWindmill", "work"), new ModelStand("hydroplane1", "fly"),
            new ModelStand("schoolBus", "drive"), new ModelStand("cityBike", "drive"), new ModelStand("bee", "idle")));
    }

    /// <summary>Creates the page. The game must run, because the pauses between movements use its clock.</summary>
    [Template("Gallery/Art/Movements")]
    public static async Task<MovementsPage> Create()
    {
        await SampleGame.StartAsync();
        return new(await MovementExhibits.Create());
    }

    void Show(string heading, string model, params string[] movements) =>
        Add(heading, Line([.. movements.Select(movement => new ModelStand(model, movement))]));
}
