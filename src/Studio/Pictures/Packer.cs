namespace Lanelight.Studio.Pictures;

public readonly record struct Place(int Page, int X, int Y);

public sealed record Packing(IReadOnlyList<(int Width, int Height)> Pages, IReadOnlyList<Place> Places);

/// <summary>Lays rectangles on pages, tallest first, each where it ends highest up above what already lies there.</summary>
public static class Packer
{
    const int Widest = 2048, WidthStep = 64, SmallPagePixels = 128 * 1024;

    /// <summary>Only single drawings larger than a usual page get one of this size.</summary>
    public const int Largest = 4096;

    /// <summary>Chooses the width that takes the fewest pages, then the fewest pixels. Each page is cut to what it holds.</summary>
    public static Packing Pack(IReadOnlyList<(int Width, int Height)> sizes)
    {
        var side = sizes.Any(s => s.Width > Widest || s.Height > Widest) ? Largest : Widest;
        return Enumerable.Range(0, side / WidthStep)
            .Select(i => side - i * WidthStep)
            .TakeWhile(width => sizes.All(s => s.Width <= width))
            .Select(width => Pack(sizes, width, side))
            .MinBy(packing => (packing.Pages.Count, packing.Pages.Sum(page => (long)page.Width * page.Height)))!;
    }

    /// <summary>Neighbours in the list share a page, since drawings of like names are shown together; a large one has its own.</summary>
    public static Packing PackOnSmallPages(List<(int Width, int Height)> sizes)
    {
        List<(int Width, int Height)> pages = [];
        List<Place> places = [];
        while (places.Count < sizes.Count)
        {
            var pixels = 0;
            var fitting = sizes.Skip(places.Count).TakeWhile(size => (pixels += size.Width * size.Height) <= SmallPagePixels).Count();
            var packed = Pack(sizes.GetRange(places.Count, Math.Max(1, fitting)));
            places.AddRange(packed.Places.Select(place => place with { Page = pages.Count + place.Page }));
            pages.AddRange(packed.Pages);
        }
        return new(pages, places);
    }

    static Packing Pack(IReadOnlyList<(int Width, int Height)> sizes, int pageWidth, int pageHeight)
    {
        var pages = new List<Skyline>();
        var places = new Place[sizes.Count];
        foreach (var i in Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width))
        {
            var (width, height) = sizes[i];
            var page = 0;
            while (true)
            {
                if (page == pages.Count)
                    pages.Add(new Skyline(pageWidth, pageHeight));
                if (pages[page].Add(width, height) is var (x, y))
                {
                    places[i] = new Place(page, x, y);
                    break;
                }
                page++;
            }
        }
        return new([.. pages.Select(p => (p.Width, p.Height))], places);
    }

    /// <summary>The lower edge of all that lies on a page, as steps from left to right.</summary>
    sealed class Skyline(int pageWidth, int pageHeight)
    {
        readonly List<(int X, int Y)> steps = [(0, 0)];

        public int Width { get; private set; }

        public int Height { get; private set; }

        public (int X, int Y)? Add(int width, int height)
        {
            width = RoundedUp(width);
            height = RoundedUp(height);

            (int Step, int Y)? best = null;
            for (var i = 0; i < steps.Count && steps[i].X + width <= pageWidth; i++)
            {
                var y = 0;
                for (var k = i; k < steps.Count && steps[k].X < steps[i].X + width; k++)
                    y = Math.Max(y, steps[k].Y);
                if (y + height <= pageHeight && (best == null || y < best.Value.Y))
                    best = (i, y);
            }
            if (best is not var (step, top))
                return null;

            var x = steps[step].X;
            Cover(step, x, x + width, top + height);
            (Width, Height) = (Math.Max(Width, x + width), Math.Max(Height, top + height));
            return (x, top);
        }

        static int RoundedUp(int size) => (size + AtlasStep.Gutter - 1) / AtlasStep.Gutter * AtlasStep.Gutter;

        void Cover(int first, int left, int right, int bottom)
        {
            var end = first;
            while (end < steps.Count && steps[end].X < right)
                end++;
            var after = steps[end - 1].Y;
            steps.RemoveRange(first, end - first);
            steps.Insert(first, (left, bottom));
            if (right < pageWidth && (first + 1 == steps.Count || steps[first + 1].X > right))
                steps.Insert(first + 1, (right, after));
        }
    }
}
