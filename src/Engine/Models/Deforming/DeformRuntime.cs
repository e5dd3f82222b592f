using System.Numerics;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Deforming;

/// <summary>What the deforming models need once in a program.</summary>
public static class DeformRuntime
{
    static Task? rehearsal;

    /// <summary>Runs the runtime's code once beside the main thread, so that the first figure costs no long step.</summary>
    public static void Start() => rehearsal ??= Background.Run(Rehearse);

    public static void Stop() => DeformRenderer.ReleaseShared();

    /// <summary>Takes a tiny figure that has one of everything from its bytes through one step.</summary>
    static void Rehearse()
    {
        Factor[] amount = [new(0)];
        Warp[] warps = [new(WarpKind.Move, Vector2.One, amount) { Falloff = Falloff.Dome, Reach = Vector4.One }];
        var rig = new DeformRig(Vector2.One, [new("A", 0, 1, 1)], [new(-1, warps)],
            [new(-1, 1, [new(true, new float[Opening.Heights], amount)])],
            [new("a", 0, "a", 0) { Fit = PartFit.Inside }, new("b", 0, "a", 0) { Fit = PartFit.Top }]);
        var model = new DeformModel(DeformRig.FromBytes(rig.ToBytes()));
        model.SetTexture(0, new SpriteAtlas("", new Atlas(1, [new Picture(1, 1, new byte[4])], [new("a", 0, 0, 0, 1, 1)])));

        var queue = new MotionQueue();
        queue.StartMotion(DeformMotion.FromBytes(new DeformMotion(1, [new("A", [0, 1], [0, 1])]).ToBytes()));
        queue.StartMotion(DeformExpression.FromJson("""{ "add": { "A": 0.5 } }"""u8.ToArray()));
        queue.updateParam(model);
        DeformPhysics.FromBytes(new DeformPhysics([new("A", 1, 1)], [new("A", 1, 1, [new("A", 1)])]).ToBytes(), 0).Update(model);
        model.Update();
        VaskDeformBuildData.FromBytes(new VaskDeformBuildData(new(), new(), [new()], new(), [], []).ToBytes());
    }
}
