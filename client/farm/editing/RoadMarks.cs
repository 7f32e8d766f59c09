using Corvane.World;

namespace Corvane.Farm;

/// <summary>Marks where the player can extend a road: with flags at its ends, and arrows to the free cells beside them.</summary>
sealed class RoadMarks : Component
{
    static readonly Color Refused = Color.Hex(0xE2574C);

    static readonly Vector2Int[] Directions = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    /// <summary>Removes all marks, and shows where a road can be extended.</summary>
    /// <param name="ends">The first and the last cell of the road, or its only cell. Empty if there is no road yet.</param>
    public void Show(IEnumerable<Vector2Int> ends, Func<Vector2Int, bool> canGoOn)
    {
        Object.DestroyChildren();
        foreach (var cell in ends)
        {
            PutFlag(Middle(cell)).Forget();
            foreach (var direction in Directions)
                if (canGoOn(cell + direction))
                {
                    var start = Middle(cell) + direction.ToVector2() * .65f;
                    Object.AddChild(GroundMarks.Arrow(start, direction.ToVector2(), Color.White));
                }
        }
    }

    public void ShowRefused(Vector2Int cell) => Object.AddChild(GroundMarks.Cells(new(cell.x, cell.y, 1, 1), Refused));

    static Vector2 Middle(Vector2Int cell) => cell.ToVector2() + new Vector2(.5f);

    async Task PutFlag(Vector2 position)
    {
        var holder = new SceneObject("flag") { Position = FieldSpace.ToWorld(position) };
        Object.AddChild(holder);
        await App.Assets.BuildAsync("roadFlag", holder);
    }
}
