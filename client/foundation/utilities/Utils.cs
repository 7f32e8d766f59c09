using System.Globalization;

namespace Corvane;

public static class Utils
{
    /// <summary>Returns the only instance of a component that exists as long as the app. Creates it if necessary.</summary>
    public static T GetGlobalScript<T>() where T : Component, new()
    {
        const string Name = "Global scripts";
        var holder = App.Scenes.Persistent.Roots.FirstOrDefault(root => root.Name == Name) ?? App.Scenes.Persistent.Add(new SceneObject(Name));
        return holder.GetOrAdd<T>();
    }

    /// <summary>Sets a variable to null and returns its previous value: <c>Utils.Take(ref _callback)?.Invoke()</c>.</summary>
    public static T? Take<T>(ref T? variable) where T : class
    {
        var value = variable;
        variable = null;
        return value;
    }

    /// <summary>Returns how long it takes to move along a line of points, in seconds. The speed is in units per second.</summary>
    public static float GetMoveDuration(IReadOnlyList<Vector3> points, float speed)
    {
        float length = 0;
        for (int i = 1; i < points.Count; i++)
            length += Vector3.Distance(points[i - 1], points[i]);
        return length / speed;
    }

    /// <summary>Formats a time as minutes and seconds, as in "2:05". Hours are converted to minutes.</summary>
    public static string SecondsToText(int seconds, string separator = ":") =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 60}{separator}{seconds % 60:00}");

    /// <summary>Converts a text such as "#RRGGBB" or "#RRGGBBAA" to a colour. The # is optional.</summary>
    public static Color ColorFromString(string hex)
    {
        var digits = hex.AsSpan().TrimStart('#');
        return new(Channel(digits[..2]), Channel(digits[2..4]), Channel(digits[4..6]), digits.Length >= 8 ? Channel(digits[6..8]) : 1);
    }

    static float Channel(ReadOnlySpan<char> digits) => byte.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
}
