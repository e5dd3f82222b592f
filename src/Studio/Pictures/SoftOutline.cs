namespace Lanelight.Studio.Pictures;

/// <summary>How much of a figure lies round a point, from 0 to 1: its outline, blurred in cells of several pixels.</summary>
sealed class SoftOutline
{
    readonly int cell, columns, rows;
    readonly float[] cells;

    /// <param name="size">A cell's width and height, in pixels.</param>
    /// <param name="reach">How many cells flow together to either side.</param>
    /// <param name="fullness">Above 1, what is thin, as arms and hands are, still counts as whole.</param>
    public SoftOutline(Outline figure, float size, int reach, float fullness)
    {
        cell = Math.Max(1, (int)MathF.Round(size));
        (columns, rows) = ((figure.Width + cell - 1) / cell, (figure.Height + cell - 1) / cell);
        var means = new float[columns * rows];
        for (var y = figure.Top; y < figure.Bottom; y++)
            for (var x = figure.Left; x < figure.Right; x++)
                means[y / cell * columns + x / cell] += figure.Pixels[y * figure.Width + x] >> 24;
        for (var i = 0; i < means.Length; i++)
            means[i] /= 255f * Math.Min(cell, figure.Width - i % columns * cell) * Math.Min(cell, figure.Height - i / columns * cell);

        for (var pass = 0; pass < 2; pass++)
        {
            means = Softened(means, columns, 1, rows, columns, reach);
            means = Softened(means, rows, columns, columns, 1, reach);
        }
        cells = Array.ConvertAll(means, mean => MathF.Min(1, mean * fullness));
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

    float Cell(int column, int row) => cells[Math.Clamp(row, 0, rows - 1) * columns + Math.Clamp(column, 0, columns - 1)];

    /// <summary>The mean of each value and its neighbours along one direction; beyond the ends, the last values go on.</summary>
    static float[] Softened(float[] values, int length, int step, int lines, int lineStep, int reach)
    {
        var soft = new float[values.Length];
        for (var line = 0; line < lines; line++)
        {
            float Value(int i) => values[line * lineStep + Math.Clamp(i, 0, length - 1) * step];
            var sum = 0f;
            for (var i = -reach; i <= reach; i++)
                sum += Value(i);
            for (var i = 0; i < length; i++)
            {
                soft[line * lineStep + i * step] = sum / (2 * reach + 1);
                sum += Value(i + reach + 1) - Value(i - reach);
            }
        }
        return soft;
    }
}
