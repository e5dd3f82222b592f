namespace Lanelight.Frame;

partial class ColorFader
{
    /// <summary>The colour of what an object shows, whatever it is that shows it.</summary>
    public interface ITargetColorObj
    {
        Color TargetColor { get; set; }

        void Init(SceneObject targetObj, bool containChildren);
    }

    public sealed class UIWidgetColor() : ColorOf<Widget>(static widget => widget.Color, static (widget, color) => widget.Color = color);

    public sealed class SpriteRendererColor()
        : ColorOf<SpriteRenderer>(static sprite => sprite.Color, static (sprite, color) => sprite.Color = color);

    /// <summary>For pictures and figures of the stage alike.</summary>
    public sealed class VaskSpriteRendererColorDirect()
        : ColorOf<ITwoColored>(static figure => figure.BaseColor, static (figure, color) => figure.BaseColor = color);

    public sealed class VaskSpriteRendererColorMul()
        : ColorOf<ITwoColored>(static figure => figure.MultiplicationColor, static (figure, color) => figure.MultiplicationColor = color);

    /// <summary>Reads the colour of the first that it finds, and gives a new one to all.</summary>
    public abstract class ColorOf<T>(Func<T, Color> read, Action<T, Color> write) : ITargetColorObj where T : class
    {
        readonly List<T> sprites = [];

        public Color TargetColor
        {
            get => sprites.Count == 0 ? Color.White : read(sprites[0]);
            set
            {
                foreach (var sprite in sprites)
                    write(sprite, value);
            }
        }

        public void Init(SceneObject targetObj, bool containChildren)
        {
            sprites.Clear();
            if (containChildren)
                sprites.AddRange(targetObj.GetAllBelow<T>(withInactive: true));
            else if (targetObj.Get<T>() is { } own)
                sprites.Add(own);
        }
    }
}
