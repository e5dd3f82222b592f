global using Lanelight.Engine;
global using Lanelight.Frame;
global using Lanelight.Protocol.Charts;
global using static Lanelight.Frame.Templates;
global using ClickSEType = Lanelight.Frame.VaskUIButton.ClickSEType;
global using Type = Lanelight.Frame.Type;
