layout(location = 0) in vec3 aPlace;
uniform mat4 uView;                          // world to clip space, the eye at the origin
out vec3 vWay;
void main() {
    vWay = aPlace;
    gl_Position = (uView * vec4(aPlace, 0.0)).xyww;
}
