using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Draws what hangs below a masked panel apart, cuts it to the mask's shape and lays it over the picture.</summary>
sealed class Masking(Canvas canvas)
{
    Texture? target;
    Texture? outer;
    Panel? panel;
    Box frame;
    Matrix3x2 place;

    /// <summary>Tells which panel the next drawing belongs to; -1 for none.</summary>
    public void Enter(int panelIndex, in Matrix3x2 view, Span<Node> nodes)
    {
        while (panelIndex >= 0 && Scene.Panels[panelIndex].Panel.Mask == null)
            panelIndex = Scene.Panels[panelIndex].Above;
        var next = panelIndex < 0 ? null : Scene.Panels[panelIndex].Panel;
        if (next == panel)
            return;

        Leave();
        panel = next;
        if (next == null)
            return;
        frame = Scene.Panels[panelIndex].Frame;
        place = nodes[Scene.Panels[panelIndex].Node].World * view;
        outer = canvas.Target;
        var (width, height) = canvas.TargetSize;
        canvas.Begin(canvas.FitTarget(ref target, width, height));
    }

    public void Leave()
    {
        if (panel == null)
            return;
        (canvas.Transform, canvas.Clip, canvas.Blend) = (place, null, Blend.Keep);
        ImageDrawing.Plain(canvas, panel.Mask!, frame, Color.White, 1);
        canvas.Blend = Blend.Normal;
        canvas.Target = outer;
        canvas.Cover(target!);
        panel = null;
    }
}
