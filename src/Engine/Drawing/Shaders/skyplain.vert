// For a plain sky: its colours are known at the points of the dome.
layout(location = 0) in vec3 aPlace;
uniform mat4 uView;                          // world to clip space, the eye at the origin
out vec3 vSky;
void main() {
    vSky = tone(skyColour(normalize(aPlace)));
    gl_Position = (uView * vec4(aPlace, 0.0)).xyww;
}
