namespace Corvane.Games;

/// <summary>The line behind the plane of a race, from which the flags hang. A change of lanes runs through it like a wave.</summary>
/// <param name="length">The number of flags for which the line has room.</param>
sealed class TrailLine(RaceCourse course, int length)
{
    /// <summary>The heights of the line on the course, as if it didn't sag and sway: first at the plane, then at each flag.</summary>
    readonly float[] _heights = new float[length + 1];
    float _startX, _time;

    /// <summary>Removes all waves from the line, which is then at this height on the course.</summary>
    public void Straighten(float height) => Array.Fill(_heights, height);

    /// <summary>Moves the start of the line. Each further point follows the height of the one in front of it.</summary>
    public void Follow(Vector2 start, float seconds)
    {
        const float ratePerSecond = 9;
        _time += seconds;
        _startX = start.X;
        _heights[0] = start.Y;
        for (int i = 1; i <= length; i++)
            _heights[i] = float.Lerp(_heights[i], _heights[i - 1], MathF.Min(1, seconds * ratePerSecond));
    }

    /// <summary>Returns a point of the line, in the course's own space.</summary>
    /// <param name="position">0 is at the plane, 1 at the first flag, and 1.5 in the middle between the first two.</param>
    public Vector3 At(float position)
    {
        int before = Math.Min((int)position, length - 1);
        return Vector3.Lerp(GetPoint(before), GetPoint(before + 1), position - before);
    }

    Vector3 GetPoint(int index)
    {
        // In UI units. The line sways in waves that run to its end. Close to the plane, they are smaller.
        const float flagDistance = 62, sag = 5, mostSway = 3;
        float sway = mostSway * MathF.Sin(_time * 7 - index * .8f) * MathF.Min(1, index * .4f);
        return course.At(new(_startX - index * flagDistance, _heights[index] - index * sag + sway), RaceCourse.FlightHeight);
    }
}
