/*
 * Shows one closed area of the farm until it is unlocked. Spawn checks the state first and only
 * destroys the object if the area is open; otherwise it subscribes to Expansions.Changed, lays the
 * shade and loads obstacles and fences together. Obstacles come from LandData, fences from the
 * neighbours that are open at that moment. Each later change repeats the check through
 * UpdateState.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>An area of the farm that the player hasn't opened: darker ground, things that grow and lie there, and a fence to the open land.</summary>
public sealed class ExpansionBehaviour(ExpansionId id) : Component
{
    static readonly Shader Shade = new("Expansion", """
        #pragma blend multiply
        #pragma depth read

        vec4 Paint(Point p)
        {
            return p.color;
        }
        """);

    /// <summary>
    /// Multiplied with the ground beneath, so values below 1 darken it: red keeps 84 percent, blue
    /// 80.
    /// </summary>
    static readonly Color Untouched = new(.84f, .86f, .8f);

    static HomeSceneData Farm => GlobalConfigs.Instance.homeScene;

    ExpansionData Data => Farm.expansions[(int)id];

    /// <summary>Shows it, unless it is open already.</summary>
    public async Task Spawn()
    {
        if (!UpdateState())
            return;
        Expansions.Changed += OnChanged;
        Own(() => Expansions.Changed -= OnChanged);
        AddShade();
        await Task.WhenAll([.. PlaceObstacles(), .. PlaceFences()]);
    }

    void OnChanged() => UpdateState();

    /// <returns>Whether it still is closed.</returns>
    bool UpdateState()
    {
        bool isClosed = Expansions.InstanceReadonly.GetState(id) != Expansions.UnlockState.Unlocked;
        if (!isClosed)
            Object.Destroy();
        return isClosed;
    }

    void AddShade()
    {
        var rect = Data.rect;
        var mesh = Own(new Mesh("Expansion"));
        mesh.SetPositions([Ground(rect.x, rect.y), Ground(rect.x + rect.width, rect.y), Ground(rect.x + rect.width, rect.y + rect.height), Ground(rect.x, rect.y + rect.height)]);
        mesh.SetColors([Untouched, Untouched, Untouched, Untouched]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.ComputeNormals();
        Object.AddChild(new MeshRenderer { Mesh = mesh, Material = Own(new Material(Shade)), CastsShadow = false });
    }

    /// <summary>
    /// The index within a group decides both kind and turn, so the same data gives the same picture
    /// each time: the third plant is turned by 2 * 67 = 134 degrees.
    /// </summary>
    IEnumerable<Task> PlaceObstacles() =>
        from plants in LandData.Instance.obstacles
        where plants.expansion == id
        from place in plants.at.Select((at, index) => (at, index))
        select Place(KindOf(plants.model, place.index), place.at, turn: place.index * 67);

    /// <summary>Along the sides of all open neighbours.</summary>
    IEnumerable<Task> PlaceFences()
    {
        var own = Data.rect;
        foreach (int neighbour in Data.neighbours)
        {
            if (Expansions.InstanceReadonly.GetState((ExpansionId)neighbour) != Expansions.UnlockState.Unlocked)
                continue;
            var other = Farm.expansions[neighbour].rect;
            // True if the neighbour lies wholly to one side along x; the fence then runs along y,
            // otherwise along x.
            bool isBeside = other.x + other.width <= own.x || own.x + own.width <= other.x;
            int length = isBeside ? own.height : own.width;
            // The fence moves to the far side if the neighbour lies there: with own.x 10 and a
            // width of 5, a neighbour at x 15 puts it at 15, one at x 5 leaves it at 10.
            float x = isBeside && other.x > own.x ? own.x + own.width : own.x, y = !isBeside && other.y > own.y ? own.y + own.height : own.y;
            // One post more than rails: a side of 4 cells gets posts 0 to 4 and rails 0 to 3.
            for (int cell = 0; cell <= length; cell++)
            {
                var at = isBeside ? new Vector2(x, y + cell) : new(x + cell, y);
                yield return Place("fencePost", at);
                if (cell < length)
                    yield return Place("fenceRail", at, isBeside ? 90 : 0);
            }
        }
    }

    async Task Place(string model, Vector2 at, float turn = 0)
    {
        var thing = await App.Assets.BuildAsync(model);
        thing.Position = MathUtils.FieldToWorldPos(at);
        thing.Angles = new(0, turn, 0);
        Object.AddChild(thing);
    }

    /// <summary>Some models come in several kinds, which take turns.</summary>
    static string KindOf(string model, int index)
    {
        if (App.Assets.Has(model))
            return model;
        // Kinds must be numbered from 1 without gaps, as counting stops at the first missing one.
        // With three kinds, index 4 gives 4 % 3 + 1 = 2.
        int kinds = 1;
        while (App.Assets.Has($"{model}{kinds + 1}"))
            kinds++;
        return $"{model}{index % kinds + 1}";
    }

    /// <summary>A little above, so that it isn't lost in the grass.</summary>
    static Vector3 Ground(float x, float y) => MathUtils.FieldToWorldPos(new(x, y)) + new Vector3(0, .015f, 0);
}
