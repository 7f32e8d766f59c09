/*
 * Checks the tree of scene objects: searching it, positions and rotations under a parent, the
 * order of siblings, and components that share an object. Most tests build their objects without
 * adding them to a scene, and read the results without running a frame, because these features
 * work on the tree alone. Mark is a component that carries a number, so a search result can be
 * compared as a list of numbers.
 */
using Engine.Testing;

namespace Engine.Tests;

public sealed class SceneObjectTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ComponentsAreFoundInTheOrderOfTheTree()
    {
        Mark first = new(1), hidden = new(2), deep = new(3), last = new(4);
        hidden.Object.Active = false;
        var root = new SceneObject("root")
        {
            Children = [first, new SceneObject("middle") { Children = [hidden, deep] }, last],
        };

        // The search goes depth first: the children of "middle" come before "last". It leaves out
        // inactive objects unless asked for them, and it accepts interfaces as well as classes.
        Assert.Equal([1, 3, 4], root.AllBelow<Mark>().ToArray().Select(mark => mark.Number));
        Assert.Equal([1, 2, 3, 4], root.AllBelow<IMark>(inactive: true).ToArray().Select(mark => mark.Number));
        Assert.Equal([2, 3], root.Find("middle")!.AllBelow<Mark>(inactive: true).ToArray().Select(mark => mark.Number));
        // GetAbove begins with the object itself, not with its parent.
        Assert.Same(hidden, hidden.Object.GetAbove<Mark>());
        // An object created by its component is called after the component's type, so two children
        // of "middle" are named "Mark". Find takes the first, even though it is inactive.
        Assert.Same(hidden, root.Find("middle/Mark")!.Get<Mark>());
        Assert.Null(root.Find("middle/none"));

        var scene = App.Scenes.Create("test");
        scene.Add(root);
        scene.Add(new Mark(5));
        Assert.Equal([1, 3, 4, 5], scene.All<Mark>().ToArray().Select(mark => mark.Number));
    }

    [Fact]
    public void WorldPositionFollowsTheParentAndCanBeKeptUnderANewOne()
    {
        var parent = new SceneObject { Position = new(10, 0, 0), Angles = new(0, 90, 0), Scale = new(2) };
        var child = parent.AddChild(new SceneObject { Position = new(0, 0, 1) });
        // The parent's turn of 90 degrees around y takes +z to +x. The child's offset (0, 0, 1)
        // becomes (2, 0, 0) with the scale of 2, and adding the parent's position gives (12, 0,
        // 0).
        AssertNear(new(12, 0, 0), child.WorldPosition);
        AssertNear(Vector3.UnitX, child.Forward);

        parent.Position = Vector3.Zero;
        AssertNear(new(2, 0, 0), child.WorldPosition);
        child.WorldPosition = new(5, 5, 5);
        AssertNear(new(5, 5, 5), child.WorldPosition);

        var other = new SceneObject { Position = new(1, 2, 3), Angles = new(30, 40, 50), Scale = new(.5f) };
        // The child keeps its place in the world, so its local values must change. Its world scale
        // was 1 x 2, and under a parent of scale .5 this takes a local scale of 2 / .5 = 4.
        other.AddChild(child, keepWorldTransform: true);
        AssertNear(new(5, 5, 5), child.WorldPosition);
        AssertNear(Vector3.UnitX, child.Forward);
        AssertNear(new(4), child.Scale);
    }

    /// <summary>
    /// Angles are read back between 0 and 360 degrees: 200 must not return as -160, although both
    /// describe the same turn.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 300)]
    [InlineData(90, 45, 0)]
    [InlineData(270, 45, 0)]
    public void AnglesReadBackAsTheyWereSet(float x, float y, float z) =>
        AssertNear(new(x, y, z), Rotation.ToDegrees(Rotation.FromDegrees(x, y, z)), .05f);

    [Fact]
    public void LookRotationPointsForwardAndStaysUpright()
    {
        // Straight up and straight down are the hard cases, because there the forward direction
        // leaves no upright one. The up vector then lies flat with a Y of 0, which the small
        // negative limit below allows despite rounding.
        foreach (var direction in (Vector3[])[new(1, 0, 0), new(0, 1, 0), new(0, -1, 0), new(1, 2, -3)])
        {
            var turn = Rotation.Look(direction);
            AssertNear(Vector3.Normalize(direction), Vector3.Transform(Vector3.UnitZ, turn));
            Assert.True(Vector3.Transform(Vector3.UnitY, turn).Y > -1e-4f);
        }
    }

    [Fact]
    public void SiblingsKeepTheirOrder()
    {
        SceneObject a = new("a"), b = new("b"), c = new("c");
        var parent = new SceneObject { Children = [a, b, c] };
        c.SiblingIndex = 0;
        Assert.Equal([c, a, b], parent.Children);
        // A negative index moves the object to the end, giving a, b, c. Without a, c is then at
        // index 1.
        c.SiblingIndex = -1;
        a.Detach();
        Assert.Equal([b, c], parent.Children);
        Assert.Equal(1, c.SiblingIndex);
        // The parent would become a child of its own child, and the tree would be a circle.
        Assert.Throws<InvalidOperationException>(() => b.AddChild(parent));
    }

    [Fact]
    public void ComponentsListedInWithShareOneObject()
    {
        // The lists are nested, but all three components end up side by side on the object of the
        // outermost one.
        var pair = new Mark(1) { With = [new Mark(2) { With = [new Mark(3)] }] };
        Assert.Equal(3, pair.Object.Components.Count);
        Assert.All(pair.Object.Components, component => Assert.Same(pair.Object, component.Object));
        // The panel brings a child along, which a component listed in With may not do. The message
        // must name the type, so that the culprit can be found in a long initializer.
        var failure = Assert.Throws<InvalidOperationException>(() => new Mark(1) { With = [new Panel { Children = [new SceneObject()] }] });
        Assert.Contains("Panel", failure.Message);
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float distance = 1e-4f) =>
        Assert.True(Vector3.Distance(expected, actual) < distance, $"Expected {expected}, got {actual}.");

    interface IMark
    {
        int Number { get; }
    }

    sealed class Mark(int number) : Component, IMark
    {
        public int Number => number;
    }
}
