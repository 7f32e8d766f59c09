namespace Corvane.Client.Tests;

/// <summary>Chooses what the random player clicks next, mostly something that was seldom chosen before.</summary>
sealed class RandomTargets
{
    readonly Dictionary<string, int> _choices = [];
    readonly List<SceneObject> _hit = [];

    /// <summary>The objects of the current map, such as fields and buildings.</summary>
    public static IEnumerable<EntityBehaviour> Entities =>
        WorldController.Instance?.CurrentScene?.Object.Scene!.All<EntityBehaviour>().ToArray().Where(entity => entity.Spawned) ?? [];

    /// <summary>Returns a part of the UI that receives clicks at the moment, or null if there is none.</summary>
    /// <param name="screen">The screen to which the part must belong, or null for any.</param>
    public UIComponent? ChooseControl(UIScreen? screen = null)
    {
        // The player never skips a tutorial, because later ones need its result, such as the bakery.
        var skip = TutorialBehaviour.Instance.SkipButton.Object;
        var controls = new List<UIComponent>();
        foreach (var scene in App.Scenes.Loaded.Append(App.Scenes.Persistent))
            foreach (var component in scene.All<UIComponent>())
                if (component is (IPointerClick or IPointerDown) and not (WorldController or ScreenController)
                    && component.Object != skip && !component.Object.IsBelow(skip)
                    && (screen == null || component.Object.IsBelow(screen.Object)))
                    controls.Add(component);
        return Choose(controls.Where(IsReachable), NameOf);
    }

    /// <summary>Returns an object of the current map, or null if there is none.</summary>
    public EntityBehaviour? ChooseEntity() => Choose(Entities, NameOf);

    /// <summary>Returns the type of a control and its first text without digits, or the name of its object if there is none.</summary>
    public static string NameOf(UIComponent control)
    {
        foreach (var label in control.Object.AllBelow<Label>())
            if (label.Text is { Length: > 0 } text && !text.Any(char.IsDigit))
                return $"{control.GetType().Name} \"{text}\"";
        return $"{control.GetType().Name} {control.Object.Name}";
    }

    public static string NameOf(EntityBehaviour entity) => $"{entity.GetType().Name} {entity.Object.Name}";

    /// <summary>Returns whether a screen position is inside the window, so that the player can click it.</summary>
    public static bool IsInWindow(Vector2 point) => new RectF(0, 0, App.Window.Size.X, App.Window.Size.Y).Contains(point);

    T? Choose<T>(IEnumerable<T> things, Func<T, string> nameOf) where T : class
    {
        var chosen = things.MinBy(thing => (_choices.GetValueOrDefault(nameOf(thing)) + 1) * Random.Shared.NextSingle());
        if (chosen != null)
            _choices[nameOf(chosen)] = _choices.GetValueOrDefault(nameOf(chosen)) + 1;
        return chosen;
    }

    /// <summary>Returns whether a click on the centre of a control would reach it.</summary>
    bool IsReachable(UIComponent control)
    {
        var point = control.Rect.ScreenAt(.5f, .5f);
        if (!IsInWindow(point))
            return false;
        App.Pointers.Find(point, _hit);
        var front = _hit.Count == 0 ? null : App.Pointers.Gate != null ? App.Pointers.Gate.Choose(_hit) : _hit[0];
        return front != null && (front == control.Object || front.IsBelow(control.Object));
    }
}
