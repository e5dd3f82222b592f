namespace Lanelight.Studio.Sounds;

/// <summary>
/// A room: eight delay lines that feed each other, each line losing its highs a little faster than its lows.
/// </summary>
public sealed class Reverb(int rate, double seconds, double size, double brightness, double before)
{
    const int Lines = 8;

    static readonly double[] Milliseconds = [29.7, 37.1, 41.1, 43.7, 53.3, 59.9, 67.7, 74.3];

    /// <summary>Adds the room's answer to the sound in `send` to `target`. Both are in stereo.</summary>
    public void Add(Sound send, Sound target)
    {
        var lines = Milliseconds.Select(ms => new float[(int)(ms * size * rate / 1000)]).ToArray();
        var decay = lines.Select(line => Math.Pow(0.001, line.Length / (seconds * rate))).ToArray();
        var dark = Math.Exp(-2 * Math.PI * brightness / rate);
        var (low, places, output) = (new double[Lines], new int[Lines], new double[Lines]);
        var wait = (int)(before * rate);
        var (left, right) = (send.Channels[0], send.Channels[1]);

        for (var i = 0; i < target.Length; i++)
        {
            var (inLeft, inRight) = i >= wait && i - wait < left.Length ? (left[i - wait], right[i - wait]) : (0, 0);
            var sum = 0.0;
            for (var n = 0; n < Lines; n++)
            {
                low[n] += (1 - dark) * (lines[n][places[n]] - low[n]);
                output[n] = low[n] * decay[n];
                sum += output[n];
            }
            for (var n = 0; n < Lines; n++)
            {
                lines[n][places[n]] = (float)(output[n] - sum * 2 / Lines + (n % 2 == 0 ? inLeft : inRight));
                places[n] = places[n] + 1 == lines[n].Length ? 0 : places[n] + 1;
            }
            target.Channels[0][i] += (float)((output[0] - output[2] + output[4] - output[6]) * 0.5);
            target.Channels[1][i] += (float)((output[1] - output[3] + output[5] - output[7]) * 0.5);
        }
    }
}
