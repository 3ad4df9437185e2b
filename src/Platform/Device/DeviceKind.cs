namespace Platform;

public enum DeviceKind { Android, Apple, Desktop }
