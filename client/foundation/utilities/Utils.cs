using System.Globalization;

namespace Corvane;

public static class Utils
{
    /// <summary>The one component of its kind that lives as long as the app.</summary>
    public static T GetGlobalScript<T>() where T : Component, new()
    {
        const string Name = "Global scripts";
        var holder = App.Scenes.Persistent.Roots.FirstOrDefault(root => root.Name == Name) ?? App.Scenes.Persistent.Add(new SceneObject(Name));
        return holder.GetOrAdd<T>();
    }

    /// <summary>Seconds that a way takes.</summary>
    public static float GetMoveDuration(IReadOnlyList<Vector3> points, float speed)
    {
        float length = 0;
        for (int i = 1; i < points.Count; i++)
            length += Vector3.Distance(points[i - 1], points[i]);
        return length / speed;
    }

    /// <summary>Minutes and seconds, as in "2:05". Hours count as minutes.</summary>
    public static string SecondsToText(int seconds, string separator = ":") =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 60}{separator}{seconds % 60:00}");

    /// <summary>From "#RRGGBB" or "#RRGGBBAA"; the sign may be missing.</summary>
    public static Color ColorFromString(string hex)
    {
        var digits = hex.AsSpan().TrimStart('#');
        return new(Channel(digits[..2]), Channel(digits[2..4]), Channel(digits[4..6]), digits.Length >= 8 ? Channel(digits[6..8]) : 1);
    }

    static float Channel(ReadOnlySpan<char> digits) => byte.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
}
