using System.Buffers.Binary;

namespace Engine.Formats;

/// <summary>Writes and reads sounds in the "Quite OK Audio" format. Its files have a fifth of the original size and are quick to decode.</summary>
/// <remarks>
/// A file consists of frames with up to 256 slices for each channel. A slice has 20 samples and takes eight bytes: four bits for a step size,
/// then three bits for each sample. These three bits say by how many steps the sample differs from a prediction.
/// The prediction is a weighted sum of the four samples before it, and its weights adapt to the sound.
/// </remarks>
public static class SoundFile
{
    public const string Ending = ".qoa";
    const uint Mark = 0x716F6166; // The letters "qoaf".
    const int SliceLength = 20, FrameLength = 256 * SliceLength, MostChannels = 8;

    static readonly int[] Sizes = [1, 7, 21, 45, 84, 138, 211, 304, 421, 562, 731, 928, 1157, 1419, 1715, 2048];
    static readonly float[] Steps = [.75f, -.75f, 2.5f, -2.5f, 4.5f, -4.5f, 7, -7];

    /// <summary>The index of the nearest value in <see cref="Steps"/> for each whole number from -8 to 8.</summary>
    static readonly int[] NearestStep = [7, 7, 7, 5, 5, 3, 3, 1, 0, 0, 2, 2, 4, 4, 6, 6, 6];

    /// <summary>The products of all <see cref="Sizes"/> and <see cref="Steps"/>, rounded. Each sample is its prediction plus one of these numbers.</summary>
    static readonly int[,] Added = MakeAdded();

    public static void Write(Stream stream, SoundData sound)
    {
        int length = sound.Samples.Length / sound.Channels;
        Span<byte> number = stackalloc byte[8];
        BinaryPrimitives.WriteUInt32BigEndian(number, Mark);
        BinaryPrimitives.WriteUInt32BigEndian(number[4..], (uint)length);
        stream.Write(number);

        var guesses = Guess.Start(sound.Channels);
        var lastSizes = new int[sound.Channels];
        for (int start = 0; start < length; start += FrameLength)
        {
            int frame = Math.Min(FrameLength, length - start);
            int slices = (frame + SliceLength - 1) / SliceLength;
            BinaryPrimitives.WriteUInt32BigEndian(number, (uint)(sound.Channels << 24 | sound.Rate));
            BinaryPrimitives.WriteUInt16BigEndian(number[4..], (ushort)frame);
            BinaryPrimitives.WriteUInt16BigEndian(number[6..], (ushort)(8 + sound.Channels * (16 + slices * 8)));
            stream.Write(number);
            foreach (var guess in guesses)
                guess.Write(stream);
            for (int at = start; at < start + frame; at += SliceLength)
                for (int channel = 0; channel < sound.Channels; channel++)
                {
                    int count = Math.Min(SliceLength, start + frame - at);
                    ulong slice = WriteSlice(sound, channel, at, count, ref guesses[channel], ref lastSizes[channel]);
                    BinaryPrimitives.WriteUInt64BigEndian(number, slice);
                    stream.Write(number);
                }
        }
    }

    /// <summary>Reads a sound file. Throws an <see cref="InvalidDataException"/> if the file isn't a sound or has invalid values.</summary>
    public static SoundData Read(Stream stream)
    {
        Span<byte> number = stackalloc byte[8];
        stream.ReadExactly(number);
        uint length = BinaryPrimitives.ReadUInt32BigEndian(number[4..]);
        if (BinaryPrimitives.ReadUInt32BigEndian(number) != Mark || length == 0)
            throw new InvalidDataException("The file isn't a sound.");

        short[]? samples = null;
        int channels = 0, rate = 0;
        for (int start = 0; start < length;)
        {
            stream.ReadExactly(number);
            uint head = BinaryPrimitives.ReadUInt32BigEndian(number);
            int frame = BinaryPrimitives.ReadUInt16BigEndian(number[4..]);
            if (samples is null)
            {
                (channels, rate) = ((int)(head >> 24), (int)(head & 0xFFFFFF));
                if (channels is < 1 or > MostChannels || rate == 0 || length > int.MaxValue / channels)
                    throw new InvalidDataException("The sound file is damaged.");
                samples = new short[length * channels];
            }
            if (head >> 24 != channels || frame == 0 || frame > length - start)
                throw new InvalidDataException("The sound file is damaged.");
            var guesses = new Guess[channels];
            for (int channel = 0; channel < channels; channel++)
                guesses[channel] = Guess.Read(stream);
            for (int at = start; at < start + frame; at += SliceLength)
                for (int channel = 0; channel < channels; channel++)
                {
                    stream.ReadExactly(number);
                    int count = Math.Min(SliceLength, start + frame - at);
                    ReadSlice(BinaryPrimitives.ReadUInt64BigEndian(number), samples, at * channels + channel, channels, count, ref guesses[channel]);
                }
            start += frame;
        }
        return new(samples!, channels, rate);
    }

    static void ReadSlice(ulong slice, short[] samples, int at, int channels, int count, ref Guess guess)
    {
        int size = (int)(slice >> 60);
        for (int i = 0; i < count; i++, at += channels)
        {
            int added = Added[size, (int)(slice >> (57 - i * 3)) & 7];
            int value = Math.Clamp(guess.Next + added, short.MinValue, short.MaxValue);
            samples[at] = (short)value;
            guess.Learn(value, added);
        }
    }

    /// <summary>Encodes up to 20 samples. Tries all step sizes, starting with the last one used, and keeps the one with the smallest error.</summary>
    static ulong WriteSlice(SoundData sound, int channel, int start, int count, ref Guess guess, ref int lastSize)
    {
        ulong best = 0;
        long leastError = long.MaxValue;
        var bestGuess = guess;
        int bestSize = 0;
        for (int turn = 0; turn < Sizes.Length; turn++)
        {
            int size = (turn + lastSize) % Sizes.Length;
            var trial = guess;
            ulong slice = (ulong)size;
            long error = 0;
            for (int i = 0; i < count && error < leastError; i++)
            {
                int value = sound.Samples[(start + i) * sound.Channels + channel];
                int next = trial.Next;
                int step = NearestStep[Math.Clamp(Divide(value - next, Sizes[size]), -8, 8) + 8];
                int added = Added[size, step];
                int heard = Math.Clamp(next + added, short.MinValue, short.MaxValue);
                long off = value - heard;
                error += off * off + trial.WeightPenalty;
                trial.Learn(heard, added);
                slice = slice << 3 | (uint)step;
            }
            if (error >= leastError)
                continue;
            (leastError, best, bestGuess, bestSize) = (error, slice, trial, size);
        }
        (guess, lastSize) = (bestGuess, bestSize);
        return best << (SliceLength - count) * 3;
    }

    /// <summary>Divides two numbers and rounds the result, but to 1 or -1 instead of 0, so that the sign of <paramref name="value"/> isn't lost.</summary>
    static int Divide(int value, int size)
    {
        int reciprocal = ((1 << 16) + size - 1) / size;
        int rounded = (int)((long)value * reciprocal + (1 << 15) >> 16);
        return rounded + Math.Sign(value) - Math.Sign(rounded);
    }

    static int[,] MakeAdded()
    {
        var added = new int[Sizes.Length, Steps.Length];
        for (int size = 0; size < Sizes.Length; size++)
            for (int step = 0; step < Steps.Length; step++)
                added[size, step] = (int)MathF.Round(Sizes[size] * Steps[step], MidpointRounding.AwayFromZero);
        return added;
    }

    /// <summary>Predicts the next sample of a channel from the last four.</summary>
    struct Guess
    {
        /// <summary>The last four samples and their weights, the oldest first.</summary>
        (int A, int B, int C, int D) _past, _weights;

        public static Guess[] Start(int channels)
        {
            var all = new Guess[channels];
            Array.Fill(all, new() { _weights = (0, 0, -(1 << 13), 1 << 14) });
            return all;
        }

        public readonly int Next =>
            _past.A * _weights.A + _past.B * _weights.B + _past.C * _weights.C + _past.D * _weights.D >> 13;

        /// <summary>A penalty for predictions with large weights, because these can cause audible clicks.</summary>
        public readonly long WeightPenalty
        {
            get
            {
                long sum = (long)_weights.A * _weights.A + (long)_weights.B * _weights.B + (long)_weights.C * _weights.C + (long)_weights.D * _weights.D;
                long over = Math.Max(0, (sum >> 18) - 0x8FF);
                return over * over;
            }
        }

        public void Learn(int value, int added)
        {
            int change = added >> 4;
            _weights.A += _past.A < 0 ? -change : change;
            _weights.B += _past.B < 0 ? -change : change;
            _weights.C += _past.C < 0 ? -change : change;
            _weights.D += _past.D < 0 ? -change : change;
            _past = (_past.B, _past.C, _past.D, value);
        }

        public readonly void Write(Stream stream)
        {
            Span<byte> bytes = stackalloc byte[16];
            Span<int> values = [_past.A, _past.B, _past.C, _past.D, _weights.A, _weights.B, _weights.C, _weights.D];
            for (int i = 0; i < 8; i++)
                BinaryPrimitives.WriteInt16BigEndian(bytes[(i * 2)..], (short)values[i]);
            stream.Write(bytes);
        }

        public static Guess Read(Stream stream)
        {
            Span<byte> bytes = stackalloc byte[16];
            stream.ReadExactly(bytes);
            Span<int> values = stackalloc int[8];
            for (int i = 0; i < 8; i++)
                values[i] = BinaryPrimitives.ReadInt16BigEndian(bytes[(i * 2)..]);
            return new()
            {
                _past = (values[0], values[1], values[2], values[3]),
                _weights = (values[4], values[5], values[6], values[7]),
            };
        }
    }
}
