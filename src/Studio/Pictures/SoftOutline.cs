namespace Lanelight.Studio.Pictures;

/// <summary>How much of a figure lies round a point, from 0 to 1: its outline, blurred in cells of several pixels.</summary>
sealed class SoftOutline
{
    /// <summary>Arms and hands are thin, and still count as whole.</summary>
    const float Fullness = 2.2f;

    readonly int cell, columns, rows;
    readonly float[] cells;

    public SoftOutline(Outline figure, int cell, int softness)
    {
        this.cell = cell;
        (columns, rows) = ((figure.Width + cell - 1) / cell, (figure.Height + cell - 1) / cell);
        var means = new float[columns * rows];
        for (var y = figure.Top; y < figure.Bottom; y++)
            for (var x = figure.Left; x < figure.Right; x++)
                means[y / cell * columns + x / cell] += (figure.Pixels[y * figure.Width + x] >> 24) / (255f * cell * cell);

        for (var pass = 0; pass < 2; pass++)
        {
            means = Softened(means, columns, 1, rows, columns, softness);
            means = Softened(means, rows, columns, columns, 1, softness);
        }
        cells = Array.ConvertAll(means, mean => MathF.Min(1, mean * Fullness));
    }

    /// <summary>Between the middles of cells, their values blend.</summary>
    public float At(float x, float y)
    {
        var (across, down) = (x / cell - 0.5f, y / cell - 0.5f);
        var (column, row) = ((int)MathF.Floor(across), (int)MathF.Floor(down));
        var (right, below) = (across - column, down - row);
        return (Cell(column, row) * (1 - right) + Cell(column + 1, row) * right) * (1 - below)
            + (Cell(column, row + 1) * (1 - right) + Cell(column + 1, row + 1) * right) * below;
    }

    float Cell(int column, int row) => (uint)column < (uint)columns && (uint)row < (uint)rows ? cells[row * columns + column] : 0;

    /// <summary>The mean of each value and its neighbours along one direction; beyond the ends there is nothing.</summary>
    static float[] Softened(float[] values, int length, int step, int lines, int lineStep, int reach)
    {
        var soft = new float[values.Length];
        for (var line = 0; line < lines; line++)
        {
            var (start, sum) = (line * lineStep, 0f);
            for (var i = -reach; i < length; i++)
            {
                if (i + reach < length)
                    sum += values[start + (i + reach) * step];
                if (i - reach > 0)
                    sum -= values[start + (i - reach - 1) * step];
                if (i >= 0)
                    soft[start + i * step] = sum / (2 * reach + 1);
            }
        }
        return soft;
    }
}
