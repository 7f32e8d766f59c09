using System.Globalization;

namespace Corvane;

/// <summary>Small helpers for the whole client that fit none of the more specific classes, such as <see cref="TextUtils"/>.</summary>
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
        float length = points.Zip(points.Skip(1), Vector3.Distance).Sum();
        return length / speed;
    }

    /// <summary>Formats a time as minutes and seconds, as in "2:05". An hour is shown as "60:00".</summary>
    public static string SecondsToText(int seconds, string separator = ":") =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 60}{separator}{seconds % 60:00}");

    /// <summary>Converts a text such as "#RRGGBB" or "#RRGGBBAA" to a colour. The # is optional.</summary>
    /// <remarks>Throws an exception if the text is too short or contains other characters than hexadecimal digits.</remarks>
    public static Color ColorFromString(string hex)
    {
        var digits = hex.AsSpan().TrimStart('#');
        float alpha = digits.Length >= 8 ? ParseChannel(digits[6..8]) : 1;
        return new(ParseChannel(digits[..2]), ParseChannel(digits[2..4]), ParseChannel(digits[4..6]), alpha);
    }

    /// <summary>Converts two hexadecimal digits to a number from 0 to 1.</summary>
    static float ParseChannel(ReadOnlySpan<char> digits) => byte.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
}
