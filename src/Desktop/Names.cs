// Names that Raylib has as well; here they mean the game's own things.
global using Camera = Platform.Camera;
global using Model = Platform.Models.Model;
