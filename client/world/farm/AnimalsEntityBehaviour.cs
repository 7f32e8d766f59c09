using Corvane.Gui;
using Corvane.Kit;

namespace Corvane;

/// <summary>A pen with an animal in each of its slots, and a sign over it when there is something to collect.</summary>
public sealed class AnimalsEntityBehaviour : ProductionEntityBehaviour
{
    /// <summary>Where animals stand in a pen, in cells from its middle, and where they look.</summary>
    static readonly (float X, float Y, float Turn)[] Places =
        [(-.85f, .65f, 20), (.15f, .75f, 150), (.9f, .5f, 250), (-.35f, 1.15f, 100), (.7f, 1.15f, 310), (-1.1f, 1.15f, 200)];

    readonly List<SceneObject> _animals = [];
    Pin? _pin;

    public RecipeHostAnimals? Recipes => (RecipeHostAnimals?)Host;

    /// <summary>The model of the animals that give such goods.</summary>
    string Animal => Data.name switch
    {
        "chickenCoop" => "hen",
        "pigFarm" => "pig",
        "lamaFarm" => "lama",
        "apiary" => "bee",
        _ => "cow",
    };

    public override void UpdateRecipes()
    {
        if (Recipes is not { } host)
            return;
        ShowAnimals(host.slotCount).Forget();
        if (host.Finished && _pin == null)
        {
            _pin = new Pin(host.AllReadyItems.First().GetIcon()) { Clicked = Tap };
            WorldUIHolder.Add(this, Data.height + .2f, _pin);
            _pin.Bob();
        }
        _pin?.Object.Active = host.Finished;
    }

    protected override void OnTapBuilt()
    {
        if (Recipes is { Finished: false, CanStart: false })
            ShowProgress();
        else
            ScreenController.Screen<AnimalsScreen>().Show(this).Forget();
    }

    async Task ShowAnimals(int count)
    {
        while (_animals.Count < Math.Min(count, Places.Length))
        {
            var (x, y, turn) = Places[_animals.Count];
            var place = Object.AddChild(new SceneObject(Animal) { Position = FieldSpace.ToWorld(new(x, y)), Angles = new(0, turn, 0) });
            _animals.Add(place);
            var model = await App.Assets.LoadAsync<Model>(Animal);
            if (place.IsDestroyed)
                return;
            var animal = place.AddChild(model.Build());
            if (model.Clip("idle") is { } idle)
                // Each in its own time, or the herd moves as one.
                animal.Add(new ClipPlayer()).Add(idle).Time = idle.Seconds * (_animals.Count * .37f % 1);
        }
    }
}
