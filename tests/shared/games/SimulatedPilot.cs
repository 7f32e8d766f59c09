namespace Corvane.Tests;

/// <summary>Flies a track of the river race like a pilot who sees only the next rows and changes lanes as late as possible.</summary>
/// <param name="track">The rows of the track.</param>
/// <param name="rowsAhead">How many rows ahead of the plane a row appears. From then on, the plane has the speed of that row.</param>
sealed class SimulatedPilot(IReadOnlyList<PlaneLevelGenerator.LevelSector> track, int rowsAhead)
{
    // The next four values must fit the race in the client, which these tests can't use.

    /// <summary>The distance between two rows.</summary>
    const float RowDistance = 120;

    /// <summary>The distance that the pilot keeps from the middle of a barrier. The plane would crash at 120.</summary>
    const float SafeDistance = 130;

    /// <summary>The distance that a plane covers per second at speed 1.</summary>
    const float Speed = 360;

    /// <summary>The duration of a lane change in seconds.</summary>
    const float ChangeTime = .25f;

    const int LaneCount = 3, RowsInSight = 4;

    /// <summary>The distance after which the pilot decides again whether to stay on the lane.</summary>
    const float Step = RowDistance / 10;

    /// <summary>The distance after which the pilot's plans consider another change of lanes. Longer than <see cref="Step"/>, to save time.</summary>
    const float PlannedStep = 5 * Step;

    int _lane = 1;
    float _position = -RowDistance;
    int _lastRowInSight;

    /// <summary>Flies from the start to the end of the track.</summary>
    /// <returns>The row in which the plane crashes, or null if it reaches the end.</returns>
    public int? FindCrash()
    {
        while (_position < track.Count * RowDistance)
        {
            _lastRowInSight = (int)MathF.Floor(_position / RowDistance) + RowsInSight;
            if (CanStay(_lane, _position, Step))
            {
                _position += Step;
                continue;
            }
            int[] neighbours = [_lane - 1, _lane + 1];
            int next = neighbours.FirstOrDefault(lane => CanChange(_lane, lane, _position), -1);
            if (next < 0)
                return (int)(_position / RowDistance) + 1;
            _position += GetChangeLength(_position);
            _lane = next;
        }
        return null;
    }

    /// <summary>Searches for a way past all rows in sight, straight ahead or with further changes of lanes.</summary>
    bool HasWayOut(int lane, float position) =>
        position >= _lastRowInSight * RowDistance
        || CanStay(lane, position, PlannedStep)
        || CanChange(lane, lane - 1, position)
        || CanChange(lane, lane + 1, position);

    /// <summary>Returns whether the plane can stay on its lane for some distance and still has a way out afterwards.</summary>
    bool CanStay(int lane, float position, float distance) => IsFree(lane, position, position + distance) && HasWayOut(lane, position + distance);

    /// <summary>Returns whether the plane can change to another lane now and still has a way out afterwards.</summary>
    bool CanChange(int lane, int next, float position)
    {
        if (next is < 0 or >= LaneCount)
            return false;
        // During the change, the plane is on both lanes.
        float end = position + GetChangeLength(position);
        return IsFree(lane, position, end) && IsFree(next, position, end) && HasWayOut(next, end);
    }

    /// <summary>Returns whether no barrier in sight is too close to a plane that flies from one position on the lane to another.</summary>
    bool IsFree(int lane, float from, float to)
    {
        int first = Math.Max(0, (int)((from - SafeDistance) / RowDistance));
        int last = Math.Min(_lastRowInSight, track.Count - 1);
        for (int row = first; row <= last; row++)
        {
            bool isClose = from < row * RowDistance + SafeDistance && to > row * RowDistance - SafeDistance;
            if (isClose && track[row].data[lane] is BarrierRunnerCellConfig)
                return false;
        }
        return true;
    }

    /// <summary>Returns how far the plane flies while it changes lanes.</summary>
    float GetChangeLength(float position)
    {
        int newestRow = Math.Clamp((int)(position / RowDistance) + rowsAhead, 0, track.Count - 1);
        return track[newestRow].speed * Speed * ChangeTime;
    }
}
